import type { SensorSessionRow } from '../../../../contract/measurements/sensor_sessions';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { hoursText } from '../readings/measurement_types';
import styles from './recent_nights.module.css';

const drawn = 14;
const listed = 7;
/** Twelve hours and more fill the height. */
const highest = 110;
const heightOf = (minutes: number): number => Math.min(Math.max((minutes * highest) / 720, 2), highest);

/** How long somebody has slept: the latest fortnight as bars, and the latest week in words. */
export function RecentNights({ nights }: { nights: readonly SensorSessionRow[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      <SectionTitle title={pickLocalized('Dernières nuits', 'Recent nights')} />
      <div className={styles.chart} style={toneStyle('violet')} aria-hidden="true">
        {nights.slice(0, drawn).map(({ id, metrics }) => (
          <span key={id} style={{ height: heightOf(metrics.duration_min ?? 0) }} />
        ))}
      </div>
      <Card>
        {nights.slice(0, listed).map(({ id, ended_at, metrics: { duration_min = 0, awakenings = 0 } }) => (
          <ListRow
            key={id}
            title={format.date(ended_at)}
            subtitle={`${hoursText(duration_min)} · ${awakenings} ${pickLocalized('réveil(s)', 'awakening(s)')}`}
          />
        ))}
      </Card>
    </>
  );
}
