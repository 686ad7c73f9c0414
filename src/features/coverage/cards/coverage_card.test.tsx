import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import type { CoverageCardRow } from '../../../../contract/coverage/my_coverage';
import { CoverageCard } from './coverage_card';

test('a card says from when to when it is valid', () => {
  const card = { stage: 'ACTIVE', start_date: '2027-01-02', end_date: '2028-01-01' } as CoverageCardRow;
  const text = renderToStaticMarkup(<CoverageCard card={card} />).replace(/<[^>]+>/g, '');
  expect(text).toContain('2027-01-02 → 2028-01-01');
});
