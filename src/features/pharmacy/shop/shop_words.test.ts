import { afterAll, expect, test } from 'vitest';
import { localeProvider } from '../../../core/text/language';
import { formatShopPrice } from './shop_words';

afterAll(() => localeProvider.setState(localeProvider.getInitialState()));

test.each([
  [250000, 'CDF', '2\u202f500\u00a0CDF'],
  [2550, 'CDF', '25,50\u00a0CDF'],
  [1550, null, '15.50'],
  [null, null, '0'],
])('%s minor units of %s are %s', (minor, currency, written) => {
  localeProvider.setState({ language: 'fr' });
  expect(formatShopPrice(minor, currency)).toBe(written);
});
