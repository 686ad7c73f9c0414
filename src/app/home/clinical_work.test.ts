import { expect, test } from 'vitest';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { worklistLines } from './clinical_work';

const item = (kind: string, severity = 'INFO'): WorklistItem => ({
  kind,
  severity,
  itemId: kind,
  patientId: null,
  patientLabel: 'Nathan',
  createdAt: new Date(0),
  detail: {},
});

test('what stands among the alerts is counted there, and a kind that is new to this version is not lost', () => {
  const items = [
    item('MEASUREMENT_ALERT', 'CRITICAL'),
    item('SPECIMEN_REJECTED', 'URGENT'),
    item('SPECIMEN_RECOLLECT'),
    item('VISIT_REQUEST'),
  ];
  expect(worklistLines(items).filter(({ count }) => count > 0)).toMatchObject([
    { label: [expect.stringContaining('Prélèvements'), expect.anything()], count: 2, isUrgent: true },
    { label: ['Autres demandes', 'Other requests'], count: 1, isUrgent: false, opens: '/pro/worklist' },
  ]);
});
