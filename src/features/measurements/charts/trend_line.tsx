import styles from './trend_line.module.css';
import { placeTrend, type TrendPoint, type TrendSeries } from './trend_series';

const width = 100;
const height = 48;
const inset = { x: 2, y: 4 };

/** The course of one type of reading at a glance, without a scale; it takes the tone around it. */
export function TrendLine({ series }: { series: TrendSeries }) {
  const place = placeTrend(series);
  const position = (point: TrendPoint) => {
    const [x, y] = place(point);
    return `${inset.x + x * (width - 2 * inset.x)} ${inset.y + y * (height - 2 * inset.y)}`;
  };
  return (
    <svg
      className={styles.line}
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      aria-hidden="true"
    >
      {[series.secondary, series.primary].map((points, index) => {
        const newest = points.at(-1);
        if (!newest) return null;
        return (
          <g key={index} className={index === 0 ? styles.secondary : undefined}>
            <path d={`M${points.map(position).join('L')}`} />
            <path className={styles.newest} d={`M${position(newest)}h0`} />
          </g>
        );
      })}
    </svg>
  );
}
