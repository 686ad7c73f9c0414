import type { GrowthCurvePoint, GrowthIndicator } from '../../../contract/measurements/growth';
import values from './reference.json' with { type: 'json' };

type Sex = 'MALE' | 'FEMALE';
/** At x, which is an age in days or a length in centimetres: skewness, median and variation. */
type Row = readonly [x: number, l: number, m: number, s: number];

const rowsOf = (indicator: GrowthIndicator, sex: Sex) => values[indicator][sex] as unknown as Row[];

/** Between two rows each value follows a straight line; null outside of the reference. */
function rowAt(rows: readonly Row[], x: number): Row | null {
  const next = rows.findIndex(([at]) => at >= x);
  const after = rows[next];
  if (!after) return null;
  if (after[0] === x) return after;
  const before = rows[next - 1];
  if (!before) return null;
  const share = (x - before[0]) / (after[0] - before[0]);
  const between = (index: 1 | 2 | 3) => before[index] + share * (after[index] - before[index]);
  return [x, between(1), between(2), between(3)];
}

const valueAt = ([, l, m, s]: Row, z: number): number => m * (1 + l * s * z) ** (1 / l);

/** Lengths and circumferences are spread evenly; weights aren't, so that far out the standards go on in a straight line. */
const isEven = (indicator: GrowthIndicator): boolean => indicator === 'LHFA' || indicator === 'HCFA';

/** How far a value lies from the median, in standard deviations; null outside of the reference. */
export function zScore(indicator: GrowthIndicator, sex: Sex, x: number, value: number): number | null {
  const row = rowAt(rowsOf(indicator, sex), x);
  if (!row) return null;
  const [, l, m, s] = row;
  const z = ((value / m) ** l - 1) / (l * s);
  if (isEven(indicator) || Math.abs(z) <= 3) return z;
  const side = Math.sign(z);
  const third = valueAt(row, 3 * side);
  return 3 * side + (value - third) / Math.abs(third - valueAt(row, 2 * side));
}

/** Which share of healthy children lies below, in per cent. */
export function percentileOf(z: number): number {
  // The integral of the normal distribution, by Simpson's rule.
  const density = (at: number) => Math.exp(-(at ** 2) / 2) / Math.sqrt(2 * Math.PI);
  const end = Math.min(Math.abs(z), 8);
  const steps = 200;
  const width = end / steps;
  let sum = density(0) + density(end);
  for (let step = 1; step < steps; step++) sum += density(step * width) * (step % 2 === 0 ? 2 : 4);
  const share = (sum * width) / 3;
  return 100 * (0.5 + Math.sign(z) * share);
}

export const curvesOf = (indicator: GrowthIndicator, sex: Sex): GrowthCurvePoint[] =>
  rowsOf(indicator, sex).map((row) => {
    const at = (z: number) => Number(valueAt(row, z).toFixed(2));
    return { x: row[0], sd_m3: at(-3), sd_m2: at(-2), median: at(0), sd_p2: at(2), sd_p3: at(3) };
  });
