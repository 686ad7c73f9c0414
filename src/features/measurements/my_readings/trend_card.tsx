import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { TrendLine } from '../charts/trend_line';
import { trendSeriesOf } from '../charts/trend_series';
import { useMeasurementPages } from '../measurement_pages';
import { MarkedValue } from '../readings/marked_value';
import { measurementSources } from '../readings/measurement_sources';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { measurementTypeColor, measurementTypeLabel } from '../readings/measurement_types';
import { measurementValueText } from '../readings/measurements';
import type { ValueMark } from '../readings/value_mark';
import type { VitalSign } from '../readings/vital_signs';
import styles from './my_readings.module.css';

const drawnReadings = 7;

/** The newest reading of a type with its course, and the way to all of them. */
export function TrendCard({ type, readings, mark }: VitalSign & { mark: ValueMark | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const pages = useMeasurementPages();
  const [newest] = readings;
  return (
    <ListRow
      leading={measurementTypeIcon(type)}
      tone={measurementTypeColor(type)}
      title={measurementTypeLabel(pickLocalized, type)}
      subtitle={
        <>
          <span className={styles.newest}>
            <MarkedValue value={measurementValueText(pickLocalized, newest)} mark={mark} />
            {readings.length > 1 && (
              <TrendLine series={trendSeriesOf(type, readings.slice(0, drawnReadings).reverse())} />
            )}
          </span>
          <span className={styles.fact}>
            {`${format.moment(newest.measuredAt)} · ${measurementSources.label(pickLocalized, newest.source)}`}
          </span>
          <span className={styles.more}>
            {pickLocalized(`Voir l'évolution (${readings.length})`, `See the trend (${readings.length})`)}
            <IcRoundChevronRight aria-hidden="true" />
          </span>
        </>
      }
      onPress={() => void push(pages.history(type))}
    />
  );
}
