import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundNotificationImportant from '~icons/ic/round-notification-important';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import IcRoundVerified from '~icons/ic/round-verified';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import { alsoKept } from '../../../core/offline/kept_copy';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { measurementTypeLabel, takenReading } from '../readings/measurement_types';
import { keptAlertsProvider, patientMeasurementAlertsProvider } from './measurement_alerts';

const severities = vocabulary(
  {
    URGENT: ['Critique', 'Critical', 'red', IcRoundPriorityHigh],
    WARNING: ['Alerte', 'Alert', 'orange', IcRoundWarningAmber],
  },
  ['Vigilance', 'Watch', 'blue', IcOutlineVisibility],
);

interface MeasurementAlertsCardProps {
  patientId: string;
  /** For herself and her family, who have the answer at hand without a network too: see `OwnAlertsCard`. */
  isKept?: boolean;
  /** Says nothing when there are none: nobody looks for them there, or other alerts are open. */
  onlyOpen?: boolean;
  /** What a tap on the type of an alert opens. */
  onOpen?: (type: string) => void;
  /** What professionals read below the alerts. */
  below?: (alerts: readonly MeasurementAlertRow[]) => ReactNode;
  /** A button of an alert's own. */
  actionOf?: (alert: MeasurementAlertRow) => ReactNode;
}

/**
 * The open alerts about a patient's readings. That there are none is said only once it is known, or with the day on which
 * it was so.
 */
export function MeasurementAlertsCard({
  patientId,
  isKept = false,
  onlyOpen = false,
  below,
  onOpen,
  actionOf,
}: MeasurementAlertsCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const alerts = useQuery(
    isKept ? keptAlertsProvider(patientId) : alsoKept(null, patientMeasurementAlertsProvider(patientId)),
  );
  const { data: rows, savedAt = null } = alerts.data ?? {};
  // What was answered before the network went stays on the screen, and may be as old as a copy.
  const knownAt = savedAt ?? (alerts.isError ? new Date(alerts.dataUpdatedAt) : null);
  const gravest = rows?.[0];
  // That they couldn't be read is no sign that there are none.
  if (onlyOpen && (rows ? !gravest : alerts.errorUpdateCount === 0)) return null;
  const none = (): Wording => {
    if (knownAt == null) return ['Normal : aucune alerte ouverte.', 'Normal: no open alert.'];
    const then = format.dateTime(knownAt);
    return [`Aucune alerte ouverte le ${then}.`, `No open alert on ${then}.`];
  };
  if (rows && !gravest) {
    return (
      <SectionCard icon={<IcRoundVerified />} tone="teal" title={pickLocalized('Alertes', 'Alerts')}>
        <p>{text(none())}</p>
      </SectionCard>
    );
  }
  const isGrave = rows?.some(({ severity }) => severity === 'URGENT') ?? false;
  return (
    <SectionCard
      icon={<IcRoundNotificationImportant />}
      tone={gravest && severities.tone(gravest.severity)}
      title={pickLocalized('Alertes', 'Alerts')}
    >
      <AsyncContent of={alerts}>
        {({ data }) => <Alerts rows={data} onOpen={onOpen} actionOf={actionOf} />}
      </AsyncContent>
      {isGrave && (
        <InfoNote icon={<IcRoundPriorityHigh />} tone="red">
          {pickLocalized(
            "Critique : indication de prise en charge urgente (ce n'est pas un diagnostic). En cas de danger, appelez les urgences.",
            'Critical: indicates urgent care is needed (this is not a diagnosis). In case of danger, call emergency services.',
          )}
        </InfoNote>
      )}
      {rows && gravest && below?.(rows)}
    </SectionCard>
  );
}

interface AlertsProps extends Pick<MeasurementAlertsCardProps, 'onOpen' | 'actionOf'> {
  rows: MeasurementAlertRow[];
}

function Alerts({ rows, onOpen, actionOf }: AlertsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return rows.map((alert, index) => (
    <ListRow
      key={index}
      leading={severities.icon(alert.severity)}
      tone={severities.tone(alert.severity)}
      title={`${severities.label(pickLocalized, alert.severity)} — ${measurementTypeLabel(pickLocalized, alert.type)}`}
      subtitle={
        <>
          <strong>{takenReading(alert)}</strong> · {format.dateTime(alert.raised_at)}
        </>
      }
      trailing={onOpen && <IcRoundChevronRight aria-hidden="true" />}
      onPress={onOpen && (() => onOpen(alert.type))}
      action={actionOf?.(alert)}
    />
  ));
}
