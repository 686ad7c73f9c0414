import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import styles from './measurement_history.module.css';
import { measurementSources } from './measurement_sources';
import { type MeasurementRow, measurementValueText } from './measurements';

interface MonthTablesProps {
  /** The newest first. */
  readings: readonly MeasurementRow[];
  tone: Tone;
}

/** A table for each month: the browser leaves out those that nobody sees, and thousands of rows open at once. */
export function MonthTables({ readings, tone }: MonthTablesProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const months = new Map<string, MeasurementRow[]>();
  for (const reading of readings) {
    const month = format.monthTitle(reading.measuredAt);
    const known = months.get(month);
    if (known) known.push(reading);
    else months.set(month, [reading]);
  }
  if (months.size === 0) {
    return (
      <p className={styles.none}>
        {pickLocalized('Aucune mesure sur cette période.', 'No measurement in this period.')}
      </p>
    );
  }
  return [...months].map(([month, rows]) => (
    <div
      key={month}
      className={styles.month}
      style={{ ...toneStyle(tone), containIntrinsicSize: `auto ${rows.length * 57 + 80}px` }}
    >
      <table className={styles.table}>
        <caption>{month}</caption>
        <thead>
          <tr>
            <th scope="col">Date</th>
            <th scope="col">{pickLocalized('Valeur', 'Value')}</th>
          </tr>
        </thead>
        <tbody>
          {rows.map((reading) => (
            <tr key={reading.id} data-wrong={reading.status === 'ENTERED_IN_ERROR' || undefined}>
              <td>
                <span className={styles.when}>{format.dateTime(reading.measuredAt)}</span>
                <span className={styles.source}>
                  {measurementSources.label(pickLocalized, reading.source)}
                </span>
              </td>
              <td className={styles.value}>{measurementValueText(pickLocalized, reading)}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  ));
}
