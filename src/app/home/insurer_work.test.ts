import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import type { CoverageComplaintRow } from '../../../contract/coverage/console';
import { complaintsProvider } from '../../features/coverage/complaints/complaints';
import { insurerWork } from './insurer_work';

test('a complaint that has its answer waits for nobody, although it can still be answered', async () => {
  const holders = new QueryClient();
  const complaint = (subject: string, answer: string | null) =>
    ({ subject, answer, status: answer ? 'IN_PROGRESS' : 'OPEN' }) as CoverageComplaintRow;
  holders.setQueryData(complaintsProvider('mutual').queryKey, [
    complaint('Carte perdue', null),
    complaint('Retard', 'Le paiement est parti.'),
  ]);
  const source = insurerWork(holders, 'mutual').find(({ told }) => told.includes('notifCoverageComplaint'));
  expect(await source?.read()).toMatchObject([{ count: 1, first: 'Carte perdue' }]);
});
