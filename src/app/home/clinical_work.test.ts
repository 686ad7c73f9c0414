import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { parseWorkspaceAccess, workspaceAccessProvider } from '../../core/account/workspace_access';
import { clinicalWork, worklistLines } from './clinical_work';
import { organisationWork } from './organisation_work';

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

test('her own tasks say nothing of one that she has given to somebody else and that stays overdue', async () => {
  const holders = new QueryClient();
  holders.setQueryData(
    workspaceAccessProvider.queryKey,
    parseWorkspaceAccess({ verified_professional: true }),
  );
  const told = (await clinicalWork(holders, 'DOCTOR')).flatMap((source) => source.told);
  expect(told).toContain('notifTaskOverdue');
  expect(told).not.toContain('notifTaskEscalated');
});

test('a laboratory reads of a value to validate in its line alone, not in the notice of it as well', () => {
  const told = organisationWork(new QueryClient(), 'LABORATORY', 'lab').flatMap((source) => source.told);
  expect(told).toContain('notifClinicalAlert');
});
