import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import { sessionProvider } from '../../core/account/session';
import { goTo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { IconTile } from '../../core/ui/lists/icon_tile';
import { ListRow } from '../../core/ui/lists/list_row';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { type Appointment, zoneAtPractice } from '../../features/appointments/appointments';
import { consultationModeLabel } from '../../features/teleconsultation/consultation_modes';
import { nextAppointmentProvider } from './home_appointments';

export function NextAppointmentCard({ patientId }: { patientId: string }) {
  const userId = sessionProvider((session) => session.userId) ?? '';
  const read = useQuery(nextAppointmentProvider(userId, patientId));
  return (
    <KeptRoom of={read} name="next_appointment">
      {read.data && <Next {...read.data} />}
    </KeptRoom>
  );
}

function Next({ startsAt, mode }: Appointment) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const when = [format.nearDay(startsAt), format.time(startsAt) + zoneAtPractice(format, mode, startsAt)];
  return (
    <ListRow
      leading={<IconTile icon={<IcRoundEventAvailable />} tone="blue" size={42} />}
      title={pickLocalized('Prochain rendez-vous', 'Next appointment')}
      subtitle={[...when, consultationModeLabel(pickLocalized, mode)].join(' • ')}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => goTo('/appointments')}
    />
  );
}
