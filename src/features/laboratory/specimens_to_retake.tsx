import { useQuery } from '@tanstack/react-query';
import IcRoundReplay from '~icons/ic/round-replay';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { InfoNote } from '../../core/ui/facts/info_note';
import { NotificationService, unreadNotifications } from '../connect/notifications/notification_service';
import type { LabOrder } from './lab_orders';

/** Only the notifications tell a patient that the laboratory needs another specimen. */
const rejectionsProvider = {
  queryKey: [...unreadNotifications.queryKey, 'rejected specimens'],
  queryFn: async () =>
    (await NotificationService.list()).filter(({ titleKey }) => titleKey === 'notifSpecimenRejected'),
};

interface SpecimensToRetakeProps {
  orders: readonly LabOrder[];
  /** Whose tests these are, when they aren't the reader's own. */
  nameOf: (patientId: string | null) => string | undefined;
}

/** Why a result doesn't come, and what a patient does about it: as long as one of her requests waits. */
export function SpecimensToRetake({ orders, nameOf }: SpecimensToRetakeProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { data: rejections = [] } = useQuery(rejectionsProvider);
  const waiting = orders.filter(({ status }) => status !== 'RESULTED' && status !== 'CANCELLED');
  const patients = [...new Set(waiting.map(({ patient_id }) => patient_id))];
  return patients.map((patientId) => {
    const latest = rejections.find(
      ({ payload, createdAt }) =>
        (patientId == null || payload.patient_id === patientId) &&
        waiting.some(
          (order) => order.patient_id === patientId && Date.parse(order.ordered_at) < Date.parse(createdAt),
        ),
    );
    if (!latest) return null;
    const day = format.date(latest.createdAt);
    const { patient_id: named } = latest.payload;
    return (
      <InfoNote key={patientId} icon={<IcRoundReplay />} tone="orange">
        <strong>{nameOf(typeof named === 'string' ? named : null)}</strong>{' '}
        {pickLocalized(
          `Le laboratoire a refusé un prélèvement le ${day}. S'il n'a pas encore été refait, retournez-y avec la demande d'examens.`,
          `The laboratory rejected a specimen on ${day}. If it hasn't been taken again yet, go back there with the test request.`,
        )}
      </InfoNote>
    );
  });
}
