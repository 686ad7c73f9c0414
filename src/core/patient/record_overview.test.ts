import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { recordOverviewProvider } from './record_overview';

vi.mock('../backend/backend', () => ({ callAppRpc: async () => ({ patient_id: 'anna' }) }));

test('what the backend leaves out of a record is unknown, and no reason to show none', async () => {
  expect(await new QueryClient().fetchQuery(recordOverviewProvider)).toMatchObject({
    age: null,
    height_cm: null,
    allergies: [],
  });
});
