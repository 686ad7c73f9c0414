import styles from './trend_line.module.css';
import { placeTrend, type TrendPoint, type TrendSeries, thinOut } from './trend_series';

const width = 100;
const height = 48;

interface TrendLineProps {
  series: TrendSeries;
  /** Marks each reading, and not only the newest. */
  hasAllDots?: boolean;
}

/** The course of one type of reading at a glance, without a scale; it takes the tone around it. */
export function TrendLine({ series, hasAllDots = false }: TrendLineProps) {
  const inset = hasAllDots ? { x: 0, y: 0 } : { x: 2, y: 4 };
  const place = placeTrend(series);
  const position = (point: TrendPoint) => {
    const [x, y] = place(point);
    const [left, top] = [inset.x + x * (width - 2 * inset.x), inset.y + y * (height - 2 * inset.y)];
    return `${left.toFixed(3)} ${top.toFixed(3)}`;
  };
  return (
    <svg
      className={styles.line}
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      aria-hidden="true"
      data-large={hasAllDots || undefined}
    >
      {[series.secondary, series.primary].map((points, index) => {
        if (points.length === 0) return null;
        const places = thinOut(points).map(position);
        // All dots are one path: hundreds of them would be slow one by one.
        const dots = (hasAllDots ? places : places.slice(-1)).map((each) => `M${each}h0`);
        return (
          <g key={index} className={index === 0 ? styles.secondary : undefined}>
            <path d={`M${places.join('L')}`} />
            <path className={styles.dots} d={dots.join('')} />
          </g>
        );
      })}
    </svg>
  );
}
