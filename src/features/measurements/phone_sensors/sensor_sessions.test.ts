import { beforeEach, expect, test, vi } from 'vitest';
import { phoneClock } from '../../../core/state/server_clock';
import { finishBreathCount } from './breath_count';
import { enqueueSensorSession, SensorSessionOutbox } from './sensor_sessions';

const phone = vi.hoisted(() => ({
  stored: new Map<string, string>(),
  answers: [] as unknown[],
  sent: [] as string[],
  isFull: false,
}));
vi.mock('../../../core/platform/secure_storage', () => ({
  readSecure: async (name: string) => phone.stored.get(name) ?? null,
}));
vi.mock('../../../core/platform/change_secure', () => ({
  changeSecure: async (name: string, next: (text: string | null) => Promise<string>) =>
    phone.stored.set(name, await next(phone.stored.get(name) ?? null)),
}));
vi.mock('../../../core/backend/stored_session', () => ({
  userIdOrNull: () => 'anna',
  signedInUserId: () => 'anna',
  mustStillBe: () => {},
}));
vi.mock('../../../core/platform/network', () => ({ isOffline: () => false }));
vi.mock('../../../core/platform/one_at_a_time', () => ({
  oneAtATime: (_name: string, work: (replaced: AbortSignal) => Promise<unknown>) => () =>
    work(new AbortController().signal),
}));
vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
  callAppRpc: async (_name: string, { p_session }: { p_session: object }) => {
    phone.sent.push(Object.keys(p_session).join());
    const answer = phone.answers.shift();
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
      if (phone.isFull) throw new Error('phoneFull');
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
  Object.assign(phone, { answers: [], sent: [], isFull: false });
});

test.each([
  ['taken', undefined, 0, 2],
  ['known from a try whose answer was lost', refusal('ALREADY_EXISTS: session'), 0, 2],
  ['refused', refusal('FORBIDDEN'), 1, 3],
  ['without an answer', new TypeError('Failed to fetch'), 1, 3],
])('a session that is %s', async (_what, answer, left, calls) => {
  phone.answers = [answer];
  await save(count());
  expect(await SensorSessionOutbox.read()).toHaveLength(left);
  // The next one takes along what has stayed.
  await save(count());
  expect(await SensorSessionOutbox.read()).toHaveLength(0);
  expect(phone.sent).toHaveLength(calls);
  expect(phone.sent.join()).not.toContain('_patient');
});

test('a phone without room for the reading keeps no session either, and another try adds it once', async () => {
  const counted = count();
  phone.isFull = true;
  await expect(save(counted)).rejects.toThrow('phoneFull');
  expect(await SensorSessionOutbox.read()).toHaveLength(0);
  Object.assign(phone, { isFull: false, answers: [refusal('FORBIDDEN')] });
  await save(counted);
  phone.answers = [refusal('FORBIDDEN')];
  await save(counted);
  expect(await SensorSessionOutbox.read()).toHaveLength(1);
});
