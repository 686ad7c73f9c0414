import { useQuery } from '@tanstack/react-query';
import IcOutlineNotifications from '~icons/ic/outline-notifications';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundNotificationImportant from '~icons/ic/round-notification-important';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import IcRoundVerified from '~icons/ic/round-verified';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { measurementTypeLabel, takenReading } from '../readings/measurement_types';
import { patientMeasurementAlertsProvider } from './measurement_alerts';

const severities = vocabulary(
  {
    URGENT: ['Critique', 'Critical', 'red', IcRoundPriorityHigh],
    WARNING: ['Alerte', 'Alert', 'orange', IcRoundWarningAmber],
  },
  ['Vigilance', 'Watch', 'blue', IcOutlineVisibility],
);

interface MeasurementAlertsCardProps {
  patientId: string;
  /** Alerts of other kinds stand beside it: without one about readings, the patient needn't be well. */
  amongOthers?: boolean;
}

/**
 * The open alerts about a patient's readings. That there are none is said only once it is known; her family has them at
 * hand without a network too, with the day on which that was so.
 */
export function MeasurementAlertsCard({ patientId, amongOthers = false }: MeasurementAlertsCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const alerts = useQuery(
    alsoKept(amongOthers ? null : kindAbout('warn', patientId), patientMeasurementAlertsProvider(patientId)),
  );
  const { data: rows, savedAt = null } = alerts.data ?? {};
  // What was answered before the network went stays on the screen, and may be as old as a copy.
  const knownAt = savedAt ?? (alerts.isError ? new Date(alerts.dataUpdatedAt) : null);
  const gravest = rows?.[0];
  const isWell = rows && knownAt === null && !amongOthers;
  const Mark = gravest ? IcRoundNotificationImportant : isWell ? IcRoundVerified : IcOutlineNotifications;
  const none = (): Wording => {
    if (amongOthers) return ['Aucune alerte de mesures.', 'No reading alerts.'];
    if (knownAt === null) return ['Normal : aucune alerte ouverte.', 'Normal: no open alert.'];
    const then = format.dateTime(knownAt);
    return [`Aucune alerte ouverte le ${then}.`, `No open alert on ${then}.`];
  };
  return (
    <SectionCard
      icon={<Mark />}
      tone={gravest ? severities.tone(gravest.severity) : knownAt === null ? 'teal' : 'grey'}
      title={pickLocalized('Alertes', 'Alerts')}
    >
      <AsyncContent of={alerts}>
        {({ data }) => (data.length > 0 ? <Alerts rows={data} /> : <p>{text(none())}</p>)}
      </AsyncContent>
    </SectionCard>
  );
}

function Alerts({ rows }: { rows: MeasurementAlertRow[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      {rows.map((alert, index) => (
        <ListRow
          key={index}
          leading={severities.icon(alert.severity)}
          tone={severities.tone(alert.severity)}
          title={`${severities.label(pickLocalized, alert.severity)} — ${measurementTypeLabel(pickLocalized, alert.type)}`}
          subtitle={`${takenReading(alert)} · ${format.dateTime(alert.raised_at)}`}
        />
      ))}
      {rows.some(({ severity }) => severity === 'URGENT') && (
        <InfoNote icon={<IcRoundPriorityHigh />} tone="red">
          {pickLocalized(
            "Critique : indication de prise en charge urgente (ce n'est pas un diagnostic). En cas de danger, appelez les urgences.",
            'Critical: indicates urgent care is needed (this is not a diagnosis). In case of danger, call emergency services.',
          )}
        </InfoNote>
      )}
    </>
  );
}
