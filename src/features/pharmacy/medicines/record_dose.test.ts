import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { kindAbout, readCachedSnapshot } from '../../../core/offline/kept_copy';
import { medicinesOverviewProvider } from './my_medicines';
import { recordDose } from './record_dose';

const files = vi.hoisted(() => new Map<string, Uint8Array>());
vi.mock('../../../core/offline/encrypted_file_store', () => ({
  readEncryptedFile: async (name: string) => files.get(name) ?? null,
  writeEncryptedFile: async (name: string, bytes: Uint8Array) => files.set(name, bytes),
}));
vi.mock('../../../core/backend/stored_session', () => ({ userIdOrNull: () => 'anna' }));
vi.mock('../../../core/backend/backend', () => ({ callAppRpc: async () => null }));

test.each([
  ['was just read', null],
  ['is a copy itself, on a slow line', new Date(Date.now() - 3_600_000)],
])(
  'a dose that was taken is on the phone before anything is read again, also where the page %s',
  async (_what, savedAt) => {
    files.clear();
    const holders = new QueryClient();
    const dose = { id: 'noon', plan_id: 'p', patient_id: 'anna', scheduled_at: '', status: 'SCHEDULED' };
    const { queryKey } = medicinesOverviewProvider('anna');
    holders.setQueryData(queryKey, { data: { plans: [], doses: [dose] }, savedAt });
    expect(await recordDose(holders, dose, 'Paracétamol', null)).toBe('sent');
    const kept = await readCachedSnapshot(kindAbout('meds', 'anna'), 'anna');
    expect(kept?.data).toMatchObject({ doses: [{ id: 'noon', status: 'TAKEN' }] });
    if (savedAt) expect(kept?.savedAt, 'the rest of it is as old as before').toEqual(savedAt);
  },
);
