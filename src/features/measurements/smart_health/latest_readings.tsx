import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundNotificationImportant from '~icons/ic/round-notification-important';
import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import type { LatestReadingRow } from '../../../../contract/measurements/smart_health';
import { useActivePatientId } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { type MeasurementPages, useMeasurementPages } from '../measurement_pages';
import { provenanceValidations } from '../phone_sensors/provenance';
import { ProvenanceBadge } from '../phone_sensors/provenance_badge';
import { MarkedValue } from '../readings/marked_value';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { useValueMarks, type ValueMark } from '../readings/value_mark';
import { reportParameterLabel, reportParameterTypes } from './report_parameters';
import styles from './smart_health.module.css';
import { latestValueText } from './smart_health_overview';

/** What the phone measures by itself, or has a page of its own for. */
const pageFor = (pages: MeasurementPages, type: MeasurementTypeCode) =>
  ({
    HEART_RATE: pages.pulse,
    RESPIRATORY_RATE: pages.breathing,
    BODY_TEMPERATURE: pages.temperature,
    SLEEP_DURATION: pages.sleep,
    STEPS: pages.movement,
  })[type as string] ?? pages.add(type);

/** Two vital signs that belong together share a colour here. */
const tones: Partial<Record<MeasurementTypeCode, Tone>> = {
  HEART_RATE: 'red',
  BLOOD_PRESSURE: 'red',
  SPO2: 'teal',
  RESPIRATORY_RATE: 'teal',
  BLOOD_GLUCOSE: 'orange',
  SLEEP_DURATION: 'violet',
  BODY_WEIGHT: 'violet',
};

interface LatestReadingsProps {
  latest: readonly LatestReadingRow[];
  openAlerts: number;
}

/** The nine vital signs, always in the same order; each leads to where it is measured. */
export function LatestReadings({ latest, openAlerts }: LatestReadingsProps) {
  const pickLocalized = usePickLocalized();
  const pages = useMeasurementPages();
  const markOf = useValueMarks(useActivePatientId());
  const byType = new Map(latest.map((row) => [row.type, row]));
  return (
    <>
      {openAlerts > 0 && (
        <Card alarming>
          <p className={styles.alerts}>
            <IcRoundNotificationImportant aria-hidden="true" />
            {pickLocalized(`${openAlerts} alerte(s) ouverte(s)`, `${openAlerts} open alert(s)`)}
          </p>
        </Card>
      )}
      <CardColumns>
        {reportParameterTypes.map((type) => {
          const row = byType.get(type);
          return (
            <ListRow
              key={type}
              leading={measurementTypeIcon(type)}
              tone={tones[type] ?? 'blue'}
              title={reportParameterLabel(pickLocalized, type)}
              subtitle={row ? <LatestReading row={row} mark={markOf(row)} /> : latestValueText(pickLocalized)}
              trailing={<IcRoundChevronRight aria-hidden="true" />}
              onPress={() => void push(pageFor(pages, type))}
            />
          );
        })}
      </CardColumns>
    </>
  );
}

function LatestReading({ row, mark }: { row: LatestReadingRow; mark: ValueMark | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { signal_quality: signal } = row;
  return (
    <>
      <span className={styles.value}>
        <MarkedValue value={latestValueText(pickLocalized, row)} mark={mark} />
      </span>
      <span className={styles.facts}>
        <ProvenanceBadge category={row.category} />
        <span>{format.dateTime(row.measured_at)}</span>
        {typeof signal === 'number' && (
          <span>
            {pickLocalized('qualité', 'quality')} {Math.round(signal * 100)} %
          </span>
        )}
        {row.device && <span>{row.device}</span>}
      </span>
      {provenanceValidations.label(pickLocalized, row.validation)}
    </>
  );
}
