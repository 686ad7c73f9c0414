import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import { sessionProvider } from '../../core/account/session';
import { goTo, push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { Card } from '../../core/ui/lists/card';
import { IconTile } from '../../core/ui/lists/icon_tile';
import { ListRow } from '../../core/ui/lists/list_row';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import {
  type Appointment,
  awaitsPatient,
  hasBegun,
  zoneAtPractice,
} from '../../features/appointments/appointments';
import { consultationModeLabel } from '../../features/teleconsultation/consultation_modes';
import { upcomingConsultationsProvider } from '../../features/teleconsultation/upcoming_consultations';
import { nextAppointmentsProvider } from './home_appointments';

/**
 * The next appointment of her or a child that doesn't stand among the teleconsultations above, and the first one that
 * takes place only if she confirms it.
 */
export function NextAppointmentCard({ patientId }: { patientId: string }) {
  const userId = sessionProvider((session) => session.userId) ?? '';
  const { data: consultations = [], isPending } = useQuery(upcomingConsultationsProvider);
  const read = useQuery(nextAppointmentsProvider(userId));
  const others = read.data?.filter(({ id }) => !consultations.some((shown) => shown.id === id)) ?? [];
  const wanted = [others.find((each) => !hasBegun(each)), others.find(awaitsPatient)];
  const shown = others.filter((appointment) => wanted.includes(appointment));
  return (
    <KeptRoom of={{ data: read.data, isPending: read.isPending || isPending }} name="next_appointment">
      {shown.length > 0 && (
        <Card>
          {shown.map((appointment) => (
            <Next
              key={appointment.id}
              appointment={appointment}
              isOwn={appointment.patientId === patientId}
            />
          ))}
        </Card>
      )}
    </KeptRoom>
  );
}

function Next({ appointment, isOwn }: { appointment: Appointment; isOwn: boolean }) {
  const { startsAt, mode, patientId } = appointment;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const when = [format.nearDay(startsAt), format.time(startsAt) + zoneAtPractice(format, mode, startsAt)];
  if (appointment.immediate && appointment.status === 'requested') {
    return (
      <ListRow
        leading={<IconTile icon={<IcRoundEventAvailable />} tone="orange" size={42} />}
        title={pickLocalized('Consultation immédiate demandée', 'Immediate consultation requested')}
        subtitle={pickLocalized('En attente de la réponse du médecin', "Waiting for the doctor's answer")}
        trailing={<IcRoundChevronRight aria-hidden="true" />}
        onPress={() => void push(`/consult-now?patient=${patientId}${isOwn ? '' : '&acting'}`)}
      />
    );
  }
  const ownTitle = awaitsPatient(appointment)
    ? pickLocalized('Rendez-vous à confirmer', 'Appointment to confirm')
    : pickLocalized('Prochain rendez-vous', 'Next appointment');
  const otherTitle = awaitsPatient(appointment)
    ? pickLocalized('À confirmer pour un proche', 'To confirm for a relative')
    : pickLocalized('Prochain rendez-vous pour un proche', 'Next appointment for a relative');
  return (
    <ListRow
      leading={
        <IconTile
          icon={<IcRoundEventAvailable />}
          tone={awaitsPatient(appointment) ? 'orange' : 'blue'}
          size={42}
        />
      }
      title={isOwn ? ownTitle : otherTitle}
      subtitle={[...when, consultationModeLabel(pickLocalized, mode)].join(' • ')}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => goTo('/appointments')}
    />
  );
}
