import type { GrowthChartAnswer, GrowthCurvePoint } from '../../../../contract/measurements/growth';
import { ChartFrame } from '../charts/chart_frame';
import styles from './growth.module.css';

type Curve = Exclude<keyof GrowthCurvePoint, 'x'>;

const curveStyles: Record<Curve, string | undefined> = {
  sd_m3: styles.third,
  sd_p3: styles.third,
  sd_m2: styles.second,
  sd_p2: styles.second,
  median: styles.median,
};

const monthLength = 30.4375;
const yearLength = 365.25;

/** "45 cm", "6 m", "5.1 a" */
function growthAxisLabel(x: number, isLength: boolean): string {
  if (isLength) return `${x.toFixed(0)} cm`;
  return x < 730 ? `${Math.round(x / monthLength)} m` : `${(x / yearLength).toFixed(1)} a`;
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);

/** What a child has measured over the curves of healthy children. The list below it says the same in words. */
export function GrowthChart({ curves, points, x_unit }: GrowthChartAnswer) {
  if (!curves || curves.length === 0) return null;
  const taken = (points ?? []).flatMap(({ x, value }) =>
    isNumber(x) && isNumber(value) ? [[x, value]] : [],
  );
  const across = [...curves.map(({ x }) => x), ...taken.map(([x]) => x)].filter(isNumber);
  const upwards = [
    ...curves.flatMap(({ sd_m3, sd_p3 }) => [sd_m3, sd_p3]),
    ...taken.map(([, value]) => value),
  ].filter(isNumber);
  const [first, last] = [Math.min(...across), Math.max(...across)];
  const [lowest, highest] = [Math.min(...upwards), Math.max(...upwards)];
  const place = ([x = first, y = lowest]: number[]) => {
    const left = last === first ? 0 : ((x - first) / (last - first)) * 100;
    const top = highest === lowest ? 100 : 100 - ((y - lowest) / (highest - lowest)) * 100;
    return `${left.toFixed(2)} ${top.toFixed(2)}`;
  };
  const isLength = x_unit === 'CM';
  const places = taken.map(place);
  return (
    <ChartFrame
      isTall
      values={[highest.toFixed(1), lowest.toFixed(1)]}
      ends={[growthAxisLabel(first, isLength), growthAxisLabel(last, isLength)]}
    >
      <svg className={styles.curves} viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
        <path className={styles.axes} d="M0 0V100H100" />
        {Object.entries(curveStyles).map(([name, style]) => (
          <path
            key={name}
            className={style}
            d={`M${curves
              .filter((row) => isNumber(row.x) && isNumber(row[name as Curve]))
              .map((row) => place([row.x, row[name as Curve]]))
              .join('L')}`}
          />
        ))}
        {places.length > 0 && (
          <g className={styles.child}>
            <path d={`M${places.join('L')}`} />
            <path className={styles.dots} d={places.map((each) => `M${each}h0`).join('')} />
          </g>
        )}
      </svg>
    </ChartFrame>
  );
}
