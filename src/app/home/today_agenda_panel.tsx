import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { sessionProvider } from '../../core/account/session';
import { goTo, push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { Card } from '../../core/ui/card';
import { ListRow } from '../../core/ui/list_row';
import { SectionTitle } from '../../core/ui/section_title';
import type { Appointment } from '../../features/consultations/appointments';
import { EmptyCard } from './empty_card';
import { agendaProvider } from './home_appointments';
import { PanelLoading } from './panel_loading';
import { RoundMark } from './round_mark';
import styles from './today_agenda_panel.module.css';

function modeIcon(mode: string): ReactNode {
  if (mode === 'VIDEO') return <IcRoundVideocam />;
  return mode === 'AUDIO' ? <IcRoundCall /> : <IcRoundPerson />;
}

/** Whom a professional sees today. */
export function TodayAgendaPanel() {
  const pickLocalized = usePickLocalized();
  const userId = sessionProvider((session) => session.userId) ?? '';
  const { data: appointments, isError } = useQuery(agendaProvider(userId, new Date()));
  // A day that couldn't be read must not look free.
  if (isError && !appointments) return null;
  return (
    <section>
      <SectionTitle title={pickLocalized("Aujourd'hui", 'Today')} />
      {!appointments && <PanelLoading />}
      {appointments?.length === 0 && (
        <EmptyCard icon={<IcRoundEventAvailable aria-hidden="true" />}>
          {pickLocalized("Aucun rendez-vous aujourd'hui.", 'No appointments today.')}
        </EmptyCard>
      )}
      {appointments && appointments.length > 0 && (
        <Card>
          {appointments.map((appointment) => (
            <AgendaRow key={appointment.id} appointment={appointment} />
          ))}
        </Card>
      )}
    </section>
  );
}

function AgendaRow({ appointment: { id, mode, startsAt, reason } }: { appointment: Appointment }) {
  const format = useFormat();
  return (
    <ListRow
      leading={<RoundMark icon={modeIcon(mode)} tone="blue" />}
      title={format.time(startsAt)}
      subtitle={reason && <span className={styles.reason}>{reason}</span>}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() =>
        mode === 'IN_PERSON' ? goTo('/appointments') : push(`/teleconsult/${encodeURIComponent(id)}`)
      }
    />
  );
}
