import IcRoundShowChart from '~icons/ic/round-show-chart';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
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

/** The newest reading of a type, its course below, and the way to all of them. */
export function TrendCard({ type, readings, mark }: VitalSign & { mark: ValueMark | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const pages = useMeasurementPages();
  const [newest] = readings;
  return (
    <ItemCard
      leading={measurementTypeIcon(type)}
      tone={measurementTypeColor(type)}
      title={measurementTypeLabel(pickLocalized, type)}
      subtitle={`${format.moment(newest.measuredAt)} · ${measurementSources.label(pickLocalized, newest.source)}`}
      trailing={
        <span className={styles.newest}>
          <MarkedValue value={measurementValueText(pickLocalized, newest)} mark={mark} />
        </span>
      }
    >
      {readings.length > 1 && (
        <div className={styles.course} style={toneStyle(measurementTypeColor(type))}>
          <TrendLine series={trendSeriesOf(type, readings.slice(0, drawnReadings).reverse())} />
        </div>
      )}
      <div className={styles.more}>
        <TextButton
          icon={<IcRoundShowChart />}
          label={pickLocalized(`Voir l'évolution (${readings.length})`, `See the trend (${readings.length})`)}
          onPress={() => void push(pages.history(type))}
        />
      </div>
    </ItemCard>
  );
}
