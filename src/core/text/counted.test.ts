import { expect, test } from 'vitest';
import { countedInEnglish, countedInFrench } from './counted';

test.each([
  [0, '0 jour', '0 days'],
  [1, '1 jour', '1 day'],
  [2, '2 jours', '2 days'],
])('%i of a thing reads %s and %s', (count, french, english) => {
  expect([countedInFrench(count, 'jour'), countedInEnglish(count, 'day')]).toEqual([french, english]);
});
