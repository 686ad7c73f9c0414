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

const pointsOf = (readings: readonly MeasurementRow[], field: 'value' | 'secondaryValue' = 'value') =>
  readings.flatMap(({ measuredAt, [field]: value }) =>
    value === null ? [] : [{ at: measuredAt.getTime(), value }],
  );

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

/** Where a point lies between the edges of the drawing, each from 0 (left, top) to 1. */
export type Placement = (point: TrendPoint) => [x: number, y: number];

/** Fits all points into the drawing, with some air above the highest and below the lowest. */
export function placeTrend({ primary, secondary }: TrendSeries): Placement {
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
  const bottom = lowest - air;
  const top = highest + air;
  const earliest = Math.min(...times);
  const latest = Math.max(...times);
  return ({ at, value }) => [
    latest === earliest ? 0.5 : (at - earliest) / (latest - earliest),
    (top - value) / (top - bottom),
  ];
}
