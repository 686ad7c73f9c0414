import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineNotifications from '~icons/ic/outline-notifications';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundNotificationImportant from '~icons/ic/round-notification-important';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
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
  /** For her family, who has the answer at hand without a network too. */
  isKept?: boolean;
  /** The way to help, where somebody is in danger. */
  help?: ReactNode;
}

/**
 * The open alerts about a patient's readings. That there are none is said only once it is known, or with the day on which
 * it was so. It never says that she is well: a danger sign, a missed treatment or a result raise alerts of their own.
 */
export function MeasurementAlertsCard({ patientId, isKept = false, help }: MeasurementAlertsCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const alerts = useQuery(
    alsoKept(isKept ? kindAbout('warn', patientId) : null, patientMeasurementAlertsProvider(patientId)),
  );
  const { data: rows, savedAt = null } = alerts.data ?? {};
  // What was answered before the network went stays on the screen, and may be as old as a copy.
  const knownAt = savedAt ?? (alerts.isError ? new Date(alerts.dataUpdatedAt) : null);
  const gravest = rows?.[0];
  const Mark = gravest ? IcRoundNotificationImportant : IcOutlineNotifications;
  const none = (): Wording => {
    if (knownAt === null) return ['Aucune alerte de mesures.', 'No reading alerts.'];
    const then = format.dateTime(knownAt);
    return [`Aucune alerte de mesures le ${then}.`, `No reading alerts on ${then}.`];
  };
  return (
    <SectionCard
      icon={<Mark />}
      tone={gravest ? severities.tone(gravest.severity) : knownAt === null ? 'teal' : 'grey'}
      title={pickLocalized('Alertes', 'Alerts')}
    >
      <AsyncContent of={alerts}>
        {({ data }) => (data.length > 0 ? <Alerts rows={data} help={help} /> : <p>{text(none())}</p>)}
      </AsyncContent>
    </SectionCard>
  );
}

function Alerts({ rows, help }: { rows: MeasurementAlertRow[]; help: ReactNode }) {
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
        <>
          <InfoNote icon={<IcRoundPriorityHigh />} tone="red">
            {pickLocalized(
              "Critique : indication de prise en charge urgente (ce n'est pas un diagnostic). En cas de danger, appelez les urgences.",
              'Critical: indicates urgent care is needed (this is not a diagnosis). In case of danger, call emergency services.',
            )}
          </InfoNote>
          {help}
        </>
      )}
    </>
  );
}
