import { expect, test } from 'vitest';
import type { GrowthChartAnswer, GrowthPoint } from '../../../../contract/measurements/growth';
import { pickIn } from '../../../core/text/language';
import { placedPoints, scoreCell, scoreLines } from './growth_chart';

const point = (changes: Partial<GrowthPoint>): GrowthPoint => ({
  at: null,
  age_days: 0,
  x: 0,
  value: 1.65,
  z: -4.06,
  percentile: 0,
  z_corrected: null,
  corrected_age_days: null,
  trajectory_change: false,
  ...changes,
});

const notYet = "Before the due date: this score doesn't count yet";

test.each<
  [what: string, preterm: boolean, point: GrowthPoint, lines: string[], cell: string, x: number | undefined]
>([
  [
    'born at 31 weeks',
    true,
    point({ corrected_age_days: 0 }),
    ['Z-score -4.06 · percentile 0', notYet],
    `-4.06 (0 %) — ${notYet}`,
    undefined,
  ],
  [
    'ten weeks later',
    true,
    point({ x: 70, z_corrected: -0.4, corrected_age_days: 7 }),
    ['Z-score -4.06 · percentile 0', 'Corrected age 7 d\u00a0: Z -0.4'],
    '-4.06 (0 %) — corrected -0.4',
    7,
  ],
  ['born at term', false, point({ z: -1, percentile: 16 }), ['Z-score -1 · percentile 16'], '-1 (16 %)', 0],
])('a child is compared as her age allows: %s', (_what, preterm, seen, lines, cell, x) => {
  const reference = { preterm, x_unit: 'DAYS' } as const;
  expect(scoreLines(pickIn('en'), reference, seen)).toEqual(lines);
  expect(scoreCell(pickIn('en'), reference, seen)).toBe(cell);
  expect(placedPoints({ ...reference, points: [seen] } as GrowthChartAnswer)[0]?.x).toBe(x);
});
