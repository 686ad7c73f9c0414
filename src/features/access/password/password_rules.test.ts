import { expect, test } from 'vitest';
import { PasswordRules } from './password_rules';

test.each([
  ['abcdefghi1', true, true, true],
  ['abcdefgh1', false, true, true],
  ['012345678É', true, true, true],
  ['0123456789', true, false, true],
  ['        a1', true, true, true],
  ['', false, false, false],
])('"%s"', (password, hasLength, hasLetter, hasDigit) => {
  const rules = new PasswordRules(password);
  expect(rules).toMatchObject({ hasLength, hasLetter, hasDigit });
  expect(rules.valid).toBe(hasLength && hasLetter && hasDigit);
});
