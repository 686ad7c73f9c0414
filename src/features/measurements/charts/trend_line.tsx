import styles from './trend_line.module.css';
import { placeTrend, type TrendSeries, trendSlots } from './trend_series';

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
  const position = (at: number, value: number) => {
    const [x, y] = place({ at, value });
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
        const newest = points.at(-1);
        if (!newest) return null;
        const slots = trendSlots(points);
        const upper = slots.map(({ at, highest }) => position(at, highest));
        const lower = slots.map(({ at, lowest }) => position(at, lowest)).reverse();
        const isThinned = slots.length < points.length;
        const marked = hasAllDots && !isThinned ? points : [newest];
        // All dots are one path: hundreds of them would be slow one by one.
        const dots = marked.map(({ at, value }) => `M${position(at, value)}h0`);
        return (
          <g key={index} className={index === 0 ? styles.secondary : undefined}>
            {isThinned && <path className={styles.reach} d={`M${[...upper, ...lower].join('L')}Z`} />}
            <path d={`M${slots.map(({ at, middle }) => position(at, middle)).join('L')}`} />
            <path className={styles.dots} d={dots.join('')} />
          </g>
        );
      })}
    </svg>
  );
}
