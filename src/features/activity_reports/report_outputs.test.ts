import { expect, test } from 'vitest';
import type { IndicatorRow } from '../../../contract/activity_reports';
import { pickIn } from '../../core/text/language';
import { activityReportRows } from './report_outputs';

const figure = (code: string, scope: IndicatorRow['scope']): IndicatorRow => ({
  code,
  label_fr: code,
  label_en: code,
  kind: 'done',
  value: 12,
  scope,
  previous: 7,
  definition: '',
});

test('a copied table begins with its headings, and compares no figure of today with a period', () => {
  const indicators = [figure('s_admitted', 'period'), figure('b_occupied', 'now')];
  const [headings, ...rows] = activityReportRows(pickIn('fr'), { indicators });
  expect(headings?.slice(0, 2)).toEqual(['Code', 'Indicateur']);
  expect(rows.map((row) => row.slice(3, 5))).toEqual([
    ['12', '7'],
    ['12', ''],
  ]);
});
