import { expect, test } from 'vitest';
import { cardPayload, normaliseCardCode } from './card_code';
import { countdownText } from './medical_card_page';

test.each([
  [' a1B2 ', 'TUVELA:CARD:a1B2'],
  ['TUVELA:CARD:a1B2', 'TUVELA:CARD:a1B2'],
  ['a\nb', null],
  ['  ', null],
  ['x'.repeat(513), null],
])('the text %j is sent as %j', (text, payload) => {
  const code = normaliseCardCode(text);
  expect(code && cardPayload(code)).toBe(payload);
});

test('a countdown ends at 0:00', () => {
  expect([900_000, 845_400, 59_999, 0].map(countdownText)).toEqual(['15:00', '14:05', '0:59', '0:00']);
});
