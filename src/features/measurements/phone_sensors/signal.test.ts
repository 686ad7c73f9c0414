import { expect, test } from 'vitest';
import {
  bandPassByMovingAverages,
  centreShift,
  findPeaks,
  isUnbroken,
  normalizedAutocorrelation,
  resampleUniform,
  sampleStdDev,
  trailingMovingAverage,
} from './signal';

const at = (...pairs: [time: number, value: number][]) => pairs.map(([time, value]) => ({ time, value }));

test.each([
  ['nothing', [], 30, []],
  ['one sample', at([0, 5]), 30, []],
  ['a tick that falls on the last sample', at([0, 0], [100, 3]), 30, [0, 1, 2, 3]],
  ['uneven times', at([0, 0], [10, 10], [40, 40], [60, 0]), 50, [0, 20, 40, 0]],
  ['two samples at once', at([0, 1], [0, 9], [40, 9]), 50, [1, 9, 9]],
])('reads at a steady rate: %s', (_what, samples, rate, signal) => {
  const read = resampleUniform(samples, rate);
  expect(read).toHaveLength(signal.length);
  for (const [index, value] of signal.entries()) expect(read[index]).toBeCloseTo(value, 9);
});

test('smooths with as many values as there are, and moves the result back to its middle', () => {
  expect(trailingMovingAverage([3, 5, 7, 9], 3)).toEqual([3, 4, 5, 7]);
  expect(trailingMovingAverage([3, 5], 1)).toEqual([3, 5]);
  expect(centreShift([3, 4, 5, 7], 3)).toEqual([4, 5, 7, 7]);
  expect(bandPassByMovingAverages(Array(90).fill(7), 30)).toEqual(Array(90).fill(0));
});

test('knows how much a signal is like itself', () => {
  expect(normalizedAutocorrelation([4, 4, 4], 1)).toBe(0);
  expect(normalizedAutocorrelation([1, 2, 4], 0)).toBe(1);
  // Of (-1, 1, -1, 1) three products are left of four.
  expect(normalizedAutocorrelation([0, 2, 0, 2], 1)).toBeCloseTo(-0.75);
  expect(normalizedAutocorrelation([0, 2, 0, 2], 2)).toBeCloseTo(0.5);
  expect(normalizedAutocorrelation([1, 2, 4], 3)).toBe(0);
  expect(sampleStdDev([2, 4, 4, 4, 5, 5, 7, 9])).toBeCloseTo(2.13809, 5);
});

test.each([
  ['rising all along', [1, 2, 3, 4], 1, []],
  ['a flat top', [0, 2, 2, 0], 1, [2]],
  ['tops below the threshold', [-3, -1, -3, 0, -3], 1, []],
  ['two that are too near, the later one higher', [0, 3, 0, 5, 0], 3, [3]],
  ['two alike that are too near', [0, 5, 0, 5, 0], 3, [1]],
  ['far enough apart', [0, 5, 0, 0, 3, 0], 3, [1, 4]],
])('finds the tops: %s', (_what, signal, distance, peaks) => {
  expect(findPeaks(signal, distance, 0)).toEqual(peaks);
});

test('notices what the sensor has not told', () => {
  expect(isUnbroken(at([0, 1], [900, 1], [1900, 1]))).toBe(true);
  expect(isUnbroken(at([0, 1], [900, 1], [1901, 1]))).toBe(false);
});
