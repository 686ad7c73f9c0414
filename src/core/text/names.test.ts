import { expect, test } from 'vitest';
import { nameInitials } from './names';

test.each([
  [' marie claire  kabila ', 'MK'],
  ['élodie', 'É'],
  ['Marie 2 Kabila (mère)', 'MK'],
  ['243', '?'],
  ['  ', '?'],
])('the initials of "%s" are %s', (name, initials) => {
  expect(nameInitials(name)).toBe(initials);
});
