import { expect, test, vi } from 'vitest';
import { AppError } from '../../../core/errors/app_error';
import { phoneClock } from '../../../core/state/server_clock';
import { SideEffectOutbox, writtenReport } from './side_effect_outbox';

const phone = vi.hoisted(() => ({
  stored: new Map<string, string>(),
  isFull: false,
  isCut: false,
  reports: [] as { effects: object; note: string | null; reported_at: string }[],
}));
vi.mock('../../../core/platform/secure_storage', () => ({
  readSecure: async (name: string) => phone.stored.get(name) ?? null,
}));
vi.mock('../../../core/platform/change_secure', () => ({
  async changeSecure(name: string, next: (text: string | null) => Promise<string>) {
    const changed = await next(phone.stored.get(name) ?? null);
    if (phone.isFull) throw new AppError('phoneFull', null);
    phone.stored.set(name, changed);
  },
}));
vi.mock('../../../core/backend/stored_session', () => ({
  userIdOrNull: () => 'anna',
  signedInUserId: () => 'anna',
  mustStillBe: () => {},
  mustBeNobodyElse: () => {},
  readStoredSession: () => ({}),
}));
vi.mock('../../../core/platform/network', () => ({ isOffline: () => false }));
vi.mock('../../../core/platform/one_at_a_time', () => ({
  oneAtATime: (_name: string, work: (replaced: AbortSignal) => Promise<unknown>) => () =>
    work(new AbortController().signal),
}));
vi.mock('../../../core/backend/backend', () => ({
  repeatable: (ask: () => unknown) => ask(),
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
  async callAppRpc(name: string, { p_effects, p_note }: { p_effects: object; p_note: string | null }) {
    if (name === 'onco_treatment_view') return { side_effects: [...phone.reports] };
    if (name !== 'onco_side_effect_report') return null;
    phone.reports.push({ effects: p_effects, note: p_note, reported_at: new Date().toISOString() });
    if (phone.isCut) throw new TypeError('Failed to fetch');
    return { alerts: 1 };
  },
}));

test('a fever that was kept before the phone became full reaches the care team, and once', async () => {
  phoneClock.setState({ behind: 0 });
  const fever = writtenReport(
    { p_patient: 'anna', p_effects: { FEVER: 3 }, p_note: null, p_plan: null },
    true,
  );
  await SideEffectOutbox.keep(fever);
  Object.assign(phone, { isFull: true, isCut: true });
  await SideEffectOutbox.sendNow(fever.client_id);
  expect(phone.reports).toHaveLength(1);
  phone.isCut = false;
  await SideEffectOutbox.sendNow(fever.client_id);
  expect(phone.reports).toHaveLength(1);
  expect(await SideEffectOutbox.read()).toEqual([]);
});
