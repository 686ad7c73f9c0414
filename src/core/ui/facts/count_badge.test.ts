import { expect, it } from 'vitest';
import { countBadgeText } from './count_badge';

it.each([
  [0, null],
  [1, '1'],
  [99, '99'],
  [100, '99+'],
  [250, '99+'],
])('counts %i unread messages as %s', (count, text) => {
  expect(countBadgeText(count)).toBe(text);
});
