import { expect, test } from 'vitest';
import { formatShopPrice } from './shop_words';

test.each([
  [250000, 'CDF', '2500\u00a0CDF'],
  [2550, 'CDF', '25.50\u00a0CDF'],
  [150, 'USD', '1.50\u00a0USD'],
  [1550, null, '15.50'],
  [null, null, '0'],
])('%s minor units of %s are %s', (minor, currency, written) => {
  expect(formatShopPrice(minor, currency)).toBe(written);
});
