import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import type { PresentedRecord, SharedRecordRow } from '../../../../contract/connect/conferences';
import { SharedPatientSummaryCard } from './shared_patient_summary_card';

/** The card's lines, as somebody reads them. */
const linesOf = (shared: Partial<SharedRecordRow>): string[] =>
  renderToStaticMarkup(<SharedPatientSummaryCard shared={shared as SharedRecordRow} />)
    .replace(/<[^>]+>/g, '\n')
    .replaceAll('&#x27;', "'")
    .split('\n')
    .filter(Boolean);

test('a record shows what it holds, and no heading for what it doesn’t', () => {
  const record: Partial<PresentedRecord> = {
    name: 'Nsimba Grâce',
    allergies: [],
    lab_results: [{ on: '26/12/2026', test: 'Glycémie', unit: null, value: 5.1 }, 'Goutte épaisse'],
  };
  expect(linesOf({ purpose: 'Un avis', record: record as PresentedRecord })).toEqual([
    'Un avis',
    'Nsimba Grâce · — y · ',
    'Lab results (1 year)',
    '26/12/2026 · Glycémie · 5.1',
    'Goutte épaisse',
  ]);
});

test.each([
  ['PENDING', "Waiting for the patient's consent"],
  ['WITHDRAWN', 'Consent withdrawn'],
  ['DECLINED', 'Declined by the patient'],
  [undefined, 'Declined by the patient'],
])('without a record it says why: %s', (status, reason) => {
  expect(linesOf({ status: status as SharedRecordRow['status'], record: null })).toEqual([reason]);
});
