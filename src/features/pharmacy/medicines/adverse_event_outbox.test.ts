import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { phone } from '../../../core/offline/phone_of_tests';
import { phoneClock } from '../../../core/state/server_clock';
import { AdverseEventOutbox, writtenAdverseEvent } from './adverse_event_outbox';

const backend = vi.hoisted(() => ({ isCut: false, told: [] as string[] }));
vi.mock('../../../core/platform/secure_storage', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/change_secure', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/network', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/one_at_a_time', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/stored_session', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/account/holders', () => ({ currentHolders: () => new QueryClient() }));
vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
  async callAppRpc(name: string, { p_description }: { p_description?: string } = {}) {
    if (name !== 'report_adverse_event') return null;
    backend.told.push(p_description ?? '');
    if (backend.isCut) throw new TypeError('Failed to fetch');
    return { advice_key: 'adviceAdverseSevere' };
  },
}));

beforeAll(() => {
  phoneClock.setState({ behind: 0 });
  vi.useFakeTimers({ now: new Date(2027, 2, 1, 14, 5), toFake: ['Date'] });
});
afterAll(() => void vi.useRealTimers());

const later = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);

async function tell(p_description: string): Promise<string> {
  backend.told = [];
  const written = writtenAdverseEvent({
    p_patient: 'anna',
    p_description,
    p_severity: 'SEVERE',
    p_plan: null,
  });
  await AdverseEventOutbox.keep(written);
  return written.client_id;
}

test('what a medicine does to her without a network is told once there is one, with its hour', async () => {
  phone.isOffline = true;
  const id = await tell('Le visage gonfle');
  expect(await AdverseEventOutbox.sendNow(id)).toBeNull();
  later(20);
  phone.isOffline = false;
  expect(await AdverseEventOutbox.sendNow(id)).toBe('adviceAdverseSevere');
  expect(backend.told).toEqual(['Observed at 14:05. Le visage gonfle']);
  expect(await AdverseEventOutbox.read()).toEqual([]);
});

test('after a lost answer the same words go again, by which it is known', async () => {
  backend.isCut = true;
  const id = await tell('Je respire mal');
  expect(await AdverseEventOutbox.sendNow(id)).toBeNull();
  later(5);
  backend.isCut = false;
  await AdverseEventOutbox.sendNow(id);
  expect(backend.told).toEqual(['Je respire mal', 'Je respire mal']);
});
