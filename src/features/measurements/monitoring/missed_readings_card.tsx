import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundAlarmOff from '~icons/ic/round-alarm-off';
import type { MonitoringNotificationRow } from '../../../../contract/measurements/readings';
import { callAppRpc } from '../../../core/backend/backend';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { measurementTypeLabel } from '../readings/measurement_types';

const mostRows = 8;

/** The readings of the last days that were due and not taken, and the reminders about them. */
const monitoringNotificationLogProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['monitoring_notification_log', patientId],
    queryFn: async () => {
      const log = await callAppRpc('monitoring_notification_log', { p_patient: patientId, p_days: 14 });
      return { missed: log.missed ?? [], notifications: log.notifications ?? [] };
    },
  });

const missedReadingStatuses = vocabulary(
  {
    OPEN: ['non faite', 'missed', 'orange'],
    ESCALATED: ['signalée au médecin', 'escalated to the doctor', 'orange'],
    COMPLETED: ['faite en retard', 'done late', 'teal'],
  },
  ['expirée', 'expired', 'orange'],
);

const hasFailed = ({ deliveries }: MonitoringNotificationRow): boolean =>
  deliveries?.some(({ status }) => status === 'FAILED') === true;

/** Takes no room when nothing was missed. */
export function MissedReadingsCard({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const log = useQuery(monitoringNotificationLogProvider(patientId));
  if (log.data ? log.data.missed.length === 0 : log.errorUpdateCount === 0) return null;
  return (
    <SectionCard
      icon={<IcRoundAlarmOff />}
      tone="orange"
      title={pickLocalized('Mesures oubliées (14 jours)', 'Missed readings (14 days)')}
    >
      <AsyncContent of={log}>
        {({ missed, notifications }) => {
          const sent = notifications.length;
          const failed = notifications.filter(hasFailed).length;
          return (
            <>
              {missed.slice(0, mostRows).map(({ type, status, due_at, reminders_sent }, index) => (
                <ListRow
                  key={index}
                  leading={measurementTypeIcon(type)}
                  tone={missedReadingStatuses.tone(status)}
                  title={`${measurementTypeLabel(pickLocalized, type)} — ${missedReadingStatuses.label(pickLocalized, status)}`}
                  subtitle={`${format.dateTime(due_at)} · ${pickLocalized('rappels', 'reminders')} ${reminders_sent}`}
                />
              ))}
              <p>
                {pickLocalized(
                  `${sent} rappel(s) envoyé(s), ${failed} en échec de livraison.`,
                  `${sent} reminder(s) sent, ${failed} delivery failure(s).`,
                )}
              </p>
            </>
          );
        }}
      </AsyncContent>
    </SectionCard>
  );
}
