import { beforeEach, expect, test, vi } from 'vitest';
import { phone } from '../../../core/offline/phone_of_tests';
import { phoneClock } from '../../../core/state/server_clock';
import { finishBreathCount } from './breath_count';
import { enqueueSensorSession, SensorSessionOutbox } from './sensor_sessions';

const backend = vi.hoisted(() => ({
  answers: [] as unknown[],
  sent: [] as string[],
  isFull: false,
}));
vi.mock('../../../core/platform/secure_storage', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/change_secure', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/network', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/one_at_a_time', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/stored_session', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
  callAppRpc: async (_name: string, { p_session }: { p_session: object }) => {
    backend.sent.push(Object.keys(p_session).join());
    const answer = backend.answers.shift();
    if (answer) throw answer;
  },
}));
vi.mock('../readings/measurement_outbox', () => ({
  buildMeasurementEntry: (_patient: string, reading: object) => ({
    client_id: crypto.randomUUID(),
    measured_at: '2027-01-31T08:00:00.000Z',
    ...reading,
  }),
  MeasurementOutbox: {
    read: async () => [],
    sendNow: async () => ({ verdicts: [], failure: null }),
    addAll: async () => {
      if (backend.isFull) throw new Error('phoneFull');
    },
  },
}));

const refusal = (message: string) => ({ message, code: 'P0001' });
const count = () => finishBreathCount('anna', 30, [1000, 4000, 7000]);
const save = ({ session, reading }: ReturnType<typeof count>) => enqueueSensorSession(session, [reading]);

beforeEach(() => {
  // It was compared already.
  phoneClock.setState({ behind: 0 });
  phone.stored.clear();
  Object.assign(backend, { answers: [], sent: [], isFull: false });
});

test.each([
  ['taken', undefined, 0, 2],
  ['known from a try whose answer was lost', refusal('ALREADY_EXISTS: session'), 0, 2],
  ['refused', refusal('FORBIDDEN'), 1, 3],
  ['without an answer', new TypeError('Failed to fetch'), 1, 3],
])('a session that is %s', async (_what, answer, left, calls) => {
  backend.answers = [answer];
  await save(count());
  expect(await SensorSessionOutbox.read()).toHaveLength(left);
  // The next one takes along what has stayed.
  await save(count());
  expect(await SensorSessionOutbox.read()).toHaveLength(0);
  expect(backend.sent).toHaveLength(calls);
  expect(backend.sent.join()).not.toContain('_patient');
});

test('a phone without room for the reading keeps no session either, and another try adds it once', async () => {
  const counted = count();
  backend.isFull = true;
  await expect(save(counted)).rejects.toThrow('phoneFull');
  expect(await SensorSessionOutbox.read()).toHaveLength(0);
  Object.assign(backend, { isFull: false, answers: [refusal('FORBIDDEN')] });
  await save(counted);
  backend.answers = [refusal('FORBIDDEN')];
  await save(counted);
  expect(await SensorSessionOutbox.read()).toHaveLength(1);
});
