import { convertMeasurement } from '../../../../contract/measurements/measurement_types';
import type { MeasurementRow } from '../readings/measurements';

export interface TrendPoint {
  at: number;
  value: number;
}

/** The curves of one type: a second one for the diastolic pressure or the left eye. */
export interface TrendSeries {
  primary: TrendPoint[];
  secondary: TrendPoint[];
}

/** After another meter has come, all values stand in the unit of the newest. */
function pointsOf(
  readings: readonly MeasurementRow[],
  field: 'value' | 'secondaryValue' = 'value',
): TrendPoint[] {
  const newestUnit = readings.at(-1)?.unit ?? '';
  return readings.flatMap(({ type, measuredAt, unit, [field]: value }) =>
    value === null
      ? []
      : [{ at: measuredAt.getTime(), value: convertMeasurement(type, value, unit, newestUnit) }],
  );
}

/** Splits the readings of a type, the oldest first, into its curves. */
export function trendSeriesOf(type: string, readings: readonly MeasurementRow[]): TrendSeries {
  if (type === 'BLOOD_PRESSURE') {
    return { primary: pointsOf(readings), secondary: pointsOf(readings, 'secondaryValue') };
  }
  if (type !== 'INTRAOCULAR_PRESSURE') return { primary: pointsOf(readings), secondary: [] };
  const left = pointsOf(readings.filter(({ eye }) => eye === 'LEFT'));
  const right = pointsOf(readings.filter(({ eye }) => eye !== 'LEFT'));
  return right.length > 0 ? { primary: right, secondary: left } : { primary: left, secondary: [] };
}

/** What a drawing reaches from and to. */
interface TrendRoom {
  top: number;
  bottom: number;
  earliest: number;
  latest: number;
}

/** All points, with some air above the highest and below the lowest. */
export function trendRoom({ primary, secondary }: TrendSeries): TrendRoom {
  const all = [...primary, ...secondary];
  const values = all.map(({ value }) => value);
  const times = all.map(({ at }) => at);
  let lowest = Math.min(...values);
  let highest = Math.max(...values);
  if (highest - lowest < 0.000001) {
    lowest -= 1;
    highest += 1;
  }
  const air = (highest - lowest) * 0.12;
  return {
    bottom: lowest - air,
    top: highest + air,
    earliest: Math.min(...times),
    latest: Math.max(...times),
  };
}

/** In so many slices of its time a curve is drawn; a screen shows no more. */
const slices = 150;

/** Of each slice the lowest and the highest point stay, so that no dangerous value is missing in the drawing. */
export function thinOut(points: readonly TrendPoint[]): readonly TrendPoint[] {
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last || points.length <= 2 * slices) return points;
  const length = (last.at - first.at) / slices || 1;
  const kept = new Map<number, [lowest: TrendPoint, highest: TrendPoint]>();
  for (const point of points) {
    const slice = Math.min(Math.floor((point.at - first.at) / length), slices - 1);
    const [lowest, highest] = kept.get(slice) ?? [point, point];
    kept.set(slice, [
      point.value < lowest.value ? point : lowest,
      point.value > highest.value ? point : highest,
    ]);
  }
  const drawn = new Set([first, ...[...kept.values()].flat(), last]);
  return points.filter((point) => drawn.has(point));
}

/** Where a point lies between the edges of the drawing, each from 0 (left, top) to 1. */
export type Placement = (point: TrendPoint) => [x: number, y: number];

export function placeTrend(series: TrendSeries): Placement {
  const { top, bottom, earliest, latest } = trendRoom(series);
  return ({ at, value }) => [
    latest === earliest ? 0.5 : (at - earliest) / (latest - earliest),
    (top - value) / (top - bottom),
  ];
}
