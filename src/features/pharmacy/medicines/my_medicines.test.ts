import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { medicinesOverviewProvider } from './my_medicines';

let holders: QueryClient;
let areAllergiesRead = true;

const rows: Record<string, object[]> = {
  medication_plans: [{ id: 'plan', medication_name: 'Amoxicilline', dose_text: '1', status: 'ACTIVE' }],
  medication_doses: [],
  allergies: [{ substance: 'Amoxicilline', reaction: null }],
};
const answerOf = (table: string) =>
  table === 'allergies' && !areAllergiesRead
    ? { data: null, error: new TypeError('Failed to fetch') }
    : { data: rows[table], error: null };
/** Answers every question about a table with all of its rows. */
const from = (table: string): object =>
  new Proxy(
    {},
    {
      get: (_, name) =>
        name === 'then' ? (answer: (read: object) => void) => answer(answerOf(table)) : () => from(table),
    },
  );
vi.mock('../../../core/backend/backend', () => ({ readBackendClient: async () => ({ rest: { from } }) }));
vi.mock('../../../core/account/holders', () => ({ currentHolders: () => holders }));
vi.mock('../../../core/backend/stored_session', () => ({ readStoredSession: () => null }));

async function readAllergies() {
  const { data } = await holders.fetchQuery(medicinesOverviewProvider('anna'));
  return data.plans[0]?.allergies;
}

test('allergies that could not be read never pass for none', async () => {
  holders = new QueryClient();
  areAllergiesRead = false;
  expect(await readAllergies()).toBeUndefined();
  areAllergiesRead = true;
  expect(await readAllergies()).toEqual(['Amoxicilline']);
  areAllergiesRead = false;
  expect(await readAllergies()).toEqual(['Amoxicilline']);
});
