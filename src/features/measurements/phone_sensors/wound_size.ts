import type { DatedMoment } from '../../../core/offline/written_moment';
import { buildSessionEndingNow, type Measured } from './sensor_sessions';
import { roundTo } from './signal';

/** A place on the photo, in its own pixels: however the phone is held, it stays where it is. */
export interface PhotoPoint {
  x: number;
  y: number;
}

/** Two on the ruler, two at the ends of the wound, and two at its sides. */
export const pointsNeeded = 6;

export interface WoundSize {
  /** In millimetres; null as long as it can't be told. */
  length: number | null;
  width: number | null;
}

/** What somebody has marked, and how long that is on the ruler. */
export interface WoundMarks {
  points: readonly PhotoPoint[];
  /** In millimetres; null for what isn't a number. */
  reference: number | null;
}

export function woundSizeOf({ points, reference }: WoundMarks): WoundSize {
  const between = (first: number): number => {
    const [from, to] = [points[first], points[first + 1]];
    return from && to ? Math.hypot(from.x - to.x, from.y - to.y) : 0;
  };
  const onRuler = between(0);
  const isKnown = reference != null && reference > 0 && onRuler > 0;
  const sizeAt = (first: number): number | null =>
    isKnown && points.length >= first + 2 ? (between(first) * reference) / onRuler : null;
  return { length: sizeAt(2), width: sizeAt(4) };
}

/** It had that size when the photo was taken: `taken` is null for one of this round. */
export function measureWound(patientId: string, marks: WoundMarks, taken: DatedMoment | null): Measured {
  const { length, width } = woundSizeOf(marks);
  const measured = buildSessionEndingNow(patientId, 0, {
    kind: 'WOUND_MEASURE',
    category: 'C_ESTIMATE',
    method: 'PHOTO_SCALE_REFERENCE',
    algorithm_version: 'tuvela-wound-scale-1.0',
    signal_quality: 1,
    status: 'VALID',
    metrics: {
      length_mm: roundTo(length ?? 0, 1),
      width_mm: roundTo(width ?? 0, 1),
      reference_mm: marks.reference ?? 0,
    },
  });
  const session = taken
    ? { ...measured, started_at: taken.at, ended_at: taken.at, _unproven: taken._unproven }
    : measured;
  return { session };
}
