import { expect, test } from 'vitest';
import { formatIn } from '../../src/core/text/use_format';
import { asShownThere, hoursAheadIn } from './local_time';

test('what the backend writes into a document has the time of the place', () => {
  const lateInKinshasa = asShownThere('2027-01-01T23:30:00Z', hoursAheadIn(null));
  expect(formatIn('en').dateTime(lateInKinshasa)).toMatch(/^2\sJan\s2027\s00:30$/);
});
