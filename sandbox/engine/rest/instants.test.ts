import { expect, test } from 'vitest';
import { asHeld, asSent } from './instants';

test.each([
  ['2026-12-31T21:09:22.123456+00:00', '2026-12-31T21:09:22.123456+00:00'],
  ['2026-12-31T22:09:22.12+01:00', '2026-12-31T21:09:22.12+00:00'],
  ['2026-12-31T21:09:22.000Z', '2026-12-31T21:09:22+00:00'],
  ['2026-12-31', '2026-12-31'],
  ['À 2026-12-31T21:09Z', 'À 2026-12-31T21:09Z'],
])('%s is kept, and written as the database writes it', (given, written) => {
  expect(asSent(asHeld(given))).toBe(written);
});
