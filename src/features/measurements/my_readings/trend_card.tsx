import IcRoundShowChart from '~icons/ic/round-show-chart';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { TrendLine } from '../charts/trend_line';
import { trendSeriesOf } from '../charts/trend_series';
import { useMeasurementPages } from '../measurement_pages';
import { measurementSources } from '../readings/measurement_sources';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { measurementTypeLabel, measurementTypeTone } from '../readings/measurement_types';
import { measurementValueText } from '../readings/measurements';
import type { VitalSign } from '../readings/vital_signs';
import styles from './my_readings.module.css';

const drawnReadings = 7;

/** The newest reading of a type with its course, and the way to all of them. */
export function TrendCard({ type, readings }: VitalSign) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const pages = useMeasurementPages();
  const [newest] = readings;
  const tone = measurementTypeTone(type);
  return (
    <Card>
      <ListRow
        leading={measurementTypeIcon(type)}
        tone={tone}
        title={measurementTypeLabel(pickLocalized, type)}
        subtitle={`${format.dateTime(newest.measuredAt)} · ${measurementSources.label(pickLocalized, newest.source)}`}
        trailing={<strong className={styles.newest}>{measurementValueText(pickLocalized, newest)}</strong>}
      />
      <div className={styles.course} style={toneStyle(tone)}>
        {readings.length > 1 && (
          <TrendLine series={trendSeriesOf(type, readings.slice(0, drawnReadings).reverse())} />
        )}
        <TextButton
          icon={<IcRoundShowChart />}
          label={pickLocalized(`Voir l'évolution (${readings.length})`, `See the trend (${readings.length})`)}
          onPress={() => void push(pages.history(type))}
        />
      </div>
    </Card>
  );
}
