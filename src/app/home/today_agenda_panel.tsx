import { useQuery } from '@tanstack/react-query';
import { type ReactNode, Suspense } from 'react';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { sessionProvider } from '../../core/account/session';
import { lateView } from '../../core/navigation/late_view';
import { goTo, push } from '../../core/navigation/page_stack';
import { useToday } from '../../core/state/today';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { type Appointment, zoneAtPractice } from '../../features/appointments/appointments';
import { upcomingConsultationsProvider } from '../../features/teleconsultation/upcoming_consultations';
import { EmptyCard } from './empty_card';
import { agendaProvider } from './home_appointments';
import { RoundMark } from './round_mark';
import styles from './today_agenda_panel.module.css';

/** Whom a professional sees today. */
export function TodayAgendaPanel() {
  const pickLocalized = usePickLocalized();
  const userId = sessionProvider((session) => session.userId) ?? '';
  const read = useQuery(agendaProvider(userId, useToday()));
  // A day that couldn't be read must not look free.
  if (read.isError && !read.data) return null;
  return (
    <section>
      <SectionTitle title={pickLocalized("Aujourd'hui", 'Today')} />
      <KeptRoom of={read} name="agenda" usualHeight={66}>
        {read.data && <Agenda appointments={read.data} />}
      </KeptRoom>
    </section>
  );
}

function Agenda({ appointments }: { appointments: Appointment[] }) {
  const pickLocalized = usePickLocalized();
  if (appointments.length === 0) {
    return (
      <EmptyCard icon={<IcRoundEventAvailable aria-hidden="true" />}>
        {pickLocalized("Aucun rendez-vous aujourd'hui.", 'No appointments today.')}
      </EmptyCard>
    );
  }
  return (
    <Card>
      {appointments.map((appointment) => (
        <AgendaRow key={appointment.id} {...appointment} />
      ))}
    </Card>
  );
}

function modeIcon(mode: string): ReactNode {
  if (mode === 'VIDEO') return <IcRoundVideocam />;
  return mode === 'AUDIO' ? <IcRoundCall /> : <IcRoundPerson />;
}

/** The list of her patients may be long, and the hours are read without it. */
const PatientName = lateView(
  async () => (await import('../../features/teleconsultation/patient_name')).PatientName,
);

function AgendaRow({ id, patientId, mode, startsAt, reason, status }: Appointment) {
  const format = useFormat();
  const { data: consultations } = useQuery(upcomingConsultationsProvider);
  const open = () => {
    // There it is confirmed first, and one at the practice is ended.
    if (status !== 'confirmed') void push('/pro/agenda');
    else if (mode === 'IN_PERSON') goTo('/appointments');
    else void push(`/teleconsult/${encodeURIComponent(id)}`);
  };
  return (
    <ListRow
      leading={<RoundMark icon={modeIcon(mode)} tone="blue" />}
      title={
        <>
          {format.time(startsAt)}
          <span className={styles.zone}>{zoneAtPractice(format, mode, startsAt)}</span>
        </>
      }
      subtitle={
        <>
          {reason && <span className={styles.words}>{reason}</span>}
          <span className={styles.words}>
            {consultations?.find((each) => each.id === id)?.other ?? (
              <Suspense>
                <PatientName patientId={patientId} />
              </Suspense>
            )}
          </span>
        </>
      }
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={open}
    />
  );
}
