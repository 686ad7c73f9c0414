import { expect, test } from 'vitest';
import { whenTaken } from './case_photo_file';

const arrived = '2027-01-05T10:00:00.000Z';
const opened = '2026-12-31T10:00:00.000Z';
const takenAt = Date.parse('2027-01-01T07:30:00.000Z');

test.each([
  ['a photo that has waited', `p/c/${takenAt}-1f.jpg`, '2027-01-01T07:30:00.000Z'],
  ['one of a phone whose clock was ahead', `p/c/${takenAt + 9e8}-1f.jpg`, arrived],
  ['one of a phone after an empty battery', `p/c/${Date.parse('2020-01-01')}-1f.jpg`, arrived],
  ['one with another name', 'p/c/0.jpg', arrived],
])('%s shows when it was taken, as far as that is known', (_what, storage_path, shown) => {
  expect(whenTaken({ storage_path, taken_at: arrived }, opened)).toBe(shown);
});
