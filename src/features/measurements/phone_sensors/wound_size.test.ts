import { expect, test, vi } from 'vitest';
import { measureWound, woundSizeOf } from './wound_size';

vi.mock('../readings/measurement_outbox', () => ({}));

const at = (...places: [x: number, y: number][]) => places.map(([x, y]) => ({ x, y }));
const ruler = at([0, 0], [60, 80]);
const length = at([10, 10], [10, 260]);
const width = at([0, 0], [83, 0]);

test.each([
  ['nothing marked', [], 10, null, null],
  ['only the ruler', ruler, 10, null, null],
  ['the length first', [...ruler, ...length], 10, 25, null],
  ['both', [...ruler, ...length, ...width], 10, 25, 8.3],
  ['a longer piece of the ruler', [...ruler, ...length, ...width], 20, 50, 16.6],
  ['no number', [...ruler, ...length, ...width], null, null, null],
  ['a piece of no length', [...ruler, ...length, ...width], 0, null, null],
  ['twice the same place on the ruler', [...at([5, 5], [5, 5]), ...length, ...width], 10, null, null],
])('the size of a wound: %s', (_what, points, reference, long, wide) => {
  const size = woundSizeOf({ points, reference });
  expect(size).toEqual({ length: long && expect.closeTo(long, 6), width: wide && expect.closeTo(wide, 6) });
});

test('is sent to the tenth', () => {
  const points = [...ruler, ...at([0, 0], [250.4, 0]), ...at([0, 0], [82.6, 0])];
  const { session, reading } = measureWound('anna', { points, reference: 10 }, null);
  expect(session.metrics).toEqual({ length_mm: 25, width_mm: 8.3, reference_mm: 10 });
  expect(reading).toBeUndefined();
  // One that was photographed yesterday had that size then.
  const taken = { at: '2027-01-01T21:40:00.000Z' };
  expect(measureWound('anna', { points, reference: 10 }, taken).session.ended_at).toBe(taken.at);
});
