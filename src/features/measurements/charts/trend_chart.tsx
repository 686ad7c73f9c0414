import { useFormat } from '../../../core/text/use_format';
import { formatMeasurementNumber } from '../readings/measurement_types';
import { ChartFrame } from './chart_frame';
import { TrendLine } from './trend_line';
import { type TrendSeries, trendRoom } from './trend_series';

const lines = 3;

/** The course of one type of reading with its scale. The list below it holds the same for a screen reader. */
export function TrendChart({ series }: { series: TrendSeries }) {
  const format = useFormat();
  const { top, bottom, earliest, latest } = trendRoom(series);
  const values = Array.from({ length: lines + 1 }, (_, line) =>
    formatMeasurementNumber(top - ((top - bottom) * line) / lines),
  );
  return (
    <ChartFrame
      values={values}
      ends={[format.date(new Date(earliest)), format.date(new Date(latest))]}
      hasGrid
    >
      <TrendLine series={series} hasAllDots />
    </ChartFrame>
  );
}
