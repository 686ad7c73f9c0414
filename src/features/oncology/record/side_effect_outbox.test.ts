/*
 * Checks that a side-effect report arrives exactly once even when the answer is lost and the phone
 * has no room to note the attempt. A small backend collects the reports and can drop its answers,
 * while the phone's storage, network and session are replaced by the test versions.
 */
import { expect, test, vi } from 'vitest';
import { phone } from '../../../core/offline/phone_of_tests';
import { phoneClock } from '../../../core/state/server_clock';
import { SideEffectOutbox, writtenReport } from './side_effect_outbox';

/**
 * Hoisted because vi.mock calls are moved above the other statements and their factories use this
 * state.
 */
const backend = vi.hoisted(() => ({
  isCut: false,
  reports: [] as { effects: object; note: string | null; reported_at: string }[],
}));
vi.mock('../../../core/platform/secure_storage', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/change_secure', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/network', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/one_at_a_time', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/stored_session', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/backend', () => ({
  repeatable: (ask: () => unknown) => ask(),
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
  async callAppRpc(name: string, { p_effects, p_note }: { p_effects: object; p_note: string | null }) {
    // Hands out a copy, so a list that was already read doesn't grow with a later report.
    if (name === 'onco_treatment_view') return { side_effects: [...backend.reports] };
    if (name !== 'onco_side_effect_report') return null;
    // Stored before the connection is cut: the backend has the report, but the sender sees a
    // failure.
    backend.reports.push({ effects: p_effects, note: p_note, reported_at: new Date().toISOString() });
    if (backend.isCut) throw new TypeError('Failed to fetch');
    return { alerts: 1 };
  },
}));

test('a fever that was kept before the phone became full reaches the care team, and once', async () => {
  phoneClock.setState({ behind: 0 });
  const fever = writtenReport(
    { p_patient: 'anna', p_effects: { FEVER: 3 }, p_note: null, p_plan: null },
    true,
  );
  // Has to come before the phone is full, since the report itself must be stored.
  await SideEffectOutbox.keep(fever);
  phone.isFull = true;
  backend.isCut = true;
  await SideEffectOutbox.sendNow(fever.client_id);
  expect(backend.reports).toHaveLength(1);
  backend.isCut = false;
  // The second attempt has to recognise the stored report, so the count stays at 1 and the outbox
  // is emptied.
  await SideEffectOutbox.sendNow(fever.client_id);
  expect(backend.reports).toHaveLength(1);
  expect(await SideEffectOutbox.read()).toEqual([]);
});
