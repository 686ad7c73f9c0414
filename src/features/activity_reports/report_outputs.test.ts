import { expect, test } from 'vitest';
import type { IndicatorRow } from '../../../contract/activity_reports';
import { pickIn } from '../../core/text/language';
import { formatIn } from '../../core/text/use_format';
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

test('a copied report says whose it is and of which days, and which figures are of today', () => {
  const rows = activityReportRows(pickIn('fr'), formatIn('fr'), {
    organisationId: 'h1',
    isInstitutional: true,
    days: { first: '2026-12-01', last: '2026-12-31' },
    indicators: [figure('s_admitted', 'period'), figure('b_occupied', 'now')],
    report: {
      period: { from: '2026-12-01', to: '2026-12-31', timezone: 'Africa/Kinshasa' },
      organization: { name: 'Hôpital Elikya' },
      professional: null,
      profession: null,
      generated_at: '2027-01-02T08:00:00Z',
      indicators: null,
      limits: null,
    },
  });
  const head = rows.filter((row) => row.length === 1).join('\n');
  expect(head).toMatch(/1er\sdéc\.\s2026 – 31\sdéc\.\s2026/);
  expect(head).toContain('Hôpital Elikya');
  expect(rows.slice(-2).map((row) => row.slice(3, 5))).toEqual([
    ['12', '7'],
    ['12', 'état actuel'],
  ]);
});
