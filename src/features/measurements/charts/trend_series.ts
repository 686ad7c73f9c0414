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
    value == null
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
  const room = { top: -Infinity, bottom: Infinity, earliest: Infinity, latest: -Infinity };
  for (const points of [primary, secondary]) {
    for (const { at, value } of points) {
      room.top = Math.max(room.top, value);
      room.bottom = Math.min(room.bottom, value);
      room.earliest = Math.min(room.earliest, at);
      room.latest = Math.max(room.latest, at);
    }
  }
  if (room.top - room.bottom < 0.000001) {
    room.bottom -= 1;
    room.top += 1;
  }
  const air = (room.top - room.bottom) * 0.12;
  return { ...room, bottom: room.bottom - air, top: room.top + air };
}

/** What the readings of a short time have reached. */
export interface TrendSlot {
  at: number;
  lowest: number;
  middle: number;
  highest: number;
}

/** So many readings can be told apart on a small screen; past them a line through all is a solid block. */
const mostPoints = 60;

/**
 * The readings, the oldest first, as they are drawn: each on its own while they are few, and many by slots of equal
 * time. The lowest and the highest of a slot stay, so that no dangerous value is missing in the drawing.
 */
export function trendSlots(points: readonly TrendPoint[]): TrendSlot[] {
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last) return [];
  const length = (last.at - first.at) / mostPoints || 1;
  const slots = new Map<number, TrendPoint[]>();
  for (const [index, point] of points.entries()) {
    const slot =
      points.length > mostPoints
        ? Math.min(Math.floor((point.at - first.at) / length), mostPoints - 1)
        : index;
    const known = slots.get(slot);
    if (known) known.push(point);
    else slots.set(slot, [point]);
  }
  return [...slots.values()].map((some) => {
    const valueAt = (place: number) => some[place]?.value ?? 0;
    const at = ((some[0]?.at ?? 0) + (some.at(-1)?.at ?? 0)) / 2;
    some.sort((one, other) => one.value - other.value);
    const middle = (some.length - 1) / 2;
    return {
      at,
      lowest: valueAt(0),
      middle: (valueAt(Math.floor(middle)) + valueAt(Math.ceil(middle))) / 2,
      highest: valueAt(some.length - 1),
    };
  });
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
