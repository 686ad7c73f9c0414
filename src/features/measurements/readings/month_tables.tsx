import { memo, useMemo, useState } from 'react';
import type { JudgedReading } from '../../../../contract/measurements/judgement';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListEnd } from '../../../core/ui/lists/more_rows';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { MarkedValue } from './marked_value';
import styles from './measurement_history.module.css';
import { measurementSources } from './measurement_sources';
import { type MeasurementRow, measurementValueText } from './measurements';
import { judgedRow, type ValueMark } from './value_mark';

/** So many rows are drawn at once; the others follow when the end comes near. */
const atOnce = 50;

interface Month {
  key: number;
  newest: Date;
  parts: MeasurementRow[][];
}

function monthsOf(readings: readonly MeasurementRow[]): Month[] {
  const months: Month[] = [];
  for (const reading of readings) {
    const { measuredAt } = reading;
    const key = measuredAt.getFullYear() * 12 + measuredAt.getMonth();
    const latest = months.at(-1);
    const part = latest?.parts.at(-1);
    if (latest?.key !== key) months.push({ key, newest: measuredAt, parts: [[reading]] });
    else if (part && part.length < atOnce) part.push(reading);
    else latest.parts.push([reading]);
  }
  return months;
}

interface MonthTablesProps {
  /** The newest first. */
  readings: readonly MeasurementRow[];
  markOf: (reading: JudgedReading) => ValueMark | null;
}

/** A table for each month. Of thousands of readings only those are drawn that somebody scrolls to. */
export function MonthTables({ readings, markOf }: MonthTablesProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const months = useMemo(() => monthsOf(readings), [readings]);
  const [drawn, setDrawn] = useState(1);
  if (months.length === 0) {
    return (
      <p className={styles.none}>
        {pickLocalized('Aucune mesure sur cette période.', 'No measurement in this period.')}
      </p>
    );
  }
  let left = drawn;
  const shown = months.flatMap(({ parts, ...month }) => {
    const some = parts.slice(0, Math.max(left, 0));
    left -= parts.length;
    return some.length > 0 ? { ...month, parts: some } : [];
  });
  return (
    <div>
      {shown.map(({ key, newest, parts }, index) => (
        <table key={key} className={styles.table}>
          <caption>{format.monthTitle(newest)}</caption>
          <thead className={index > 0 ? hidden.hidden : undefined}>
            <tr>
              <th scope="col">Date</th>
              <th scope="col">{pickLocalized('Valeur', 'Value')}</th>
            </tr>
          </thead>
          {parts.map((rows, index) => (
            <Rows key={index} rows={rows} markOf={markOf} />
          ))}
        </table>
      ))}
      {left < 0 && <ListEnd onMore={() => setDrawn(drawn + 1)} />}
    </div>
  );
}

const Rows = memo(
  ({ rows, markOf }: { rows: readonly MeasurementRow[] } & Pick<MonthTablesProps, 'markOf'>) => {
    const pickLocalized = usePickLocalized();
    const format = useFormat();
    return (
      <tbody>
        {rows.map((reading) => (
          <tr key={reading.id} data-wrong={reading.status === 'ENTERED_IN_ERROR' || undefined}>
            <td>
              <span className={styles.when}>
                {format.moment(reading.measuredAt).replaceAll('\u00a0', ' ')}
              </span>
              {reading.isTimeLost && (
                <span className={styles.source}>
                  {pickLocalized('Heure de la mesure inconnue', 'Time of the reading unknown')}
                </span>
              )}
              <span className={styles.source}>{measurementSources.label(pickLocalized, reading.source)}</span>
            </td>
            <td className={styles.value}>
              <MarkedValue
                value={measurementValueText(pickLocalized, reading)}
                mark={reading.status === 'ENTERED_IN_ERROR' ? null : markOf(judgedRow(reading))}
              />
            </td>
          </tr>
        ))}
      </tbody>
    );
  },
);
