import { expect, test } from 'vitest';
import { nameInitials } from './names';

test.each([
  [' marie claire  kabila ', 'MK'],
  ['élodie', 'É'],
  ['  ', '?'],
])('the initials of "%s" are %s', (name, initials) => {
  expect(nameInitials(name)).toBe(initials);
});
