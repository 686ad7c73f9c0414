import { beforeEach, expect, test, vi } from 'vitest';
import { outbox } from './outbox';
import { phone } from './phone_of_tests';

const files = vi.hoisted(() => new Map<string, Uint8Array>());
vi.mock('../platform/secure_storage', () => import('./phone_of_tests'));
vi.mock('../platform/change_secure', () => import('./phone_of_tests'));
vi.mock('../platform/network', () => import('./phone_of_tests'));
vi.mock('../platform/one_at_a_time', () => import('./phone_of_tests'));
vi.mock('../backend/stored_session', () => import('./phone_of_tests'));
vi.mock('./encrypted_file_store', () => ({
  writeEncryptedFile: async (name: string, bytes: Uint8Array) => files.set(name, bytes),
  readEncryptedFile: async (name: string) => files.get(name) ?? null,
  deleteEncryptedFile: async (name: string) => files.delete(name),
}));
vi.mock('../backend/backend', () => ({
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
}));

interface Reading {
  id: string;
  patient: string;
  file?: string;
}

const noAnswer = new TypeError('Failed to fetch');
const refusal = (message: string) => ({ message, code: 'P0001' });

/** An outbox whose backend refuses what stands in `answers`; `calls` tells what was sent together. */
function tryOut(answers: Record<string, unknown>, atOnce = 1, unanswered: string[] = []) {
  const calls: string[] = [];
  const queue = outbox<Reading>('tuvela.measurement_outbox.v1', {
    idOf: ({ id }) => id,
    groupOf: ({ patient }) => patient,
    atOnce,
    fileOf: ({ file }) => file,
    isFinal: (code) => code !== 'TRY_LATER',
    async send(entries) {
      calls.push(entries.map(({ id }) => id).join());
      for (const { id } of entries) if (id in answers) throw answers[id];
      return entries.filter(({ id }) => unanswered.includes(id));
    },
  });
  const add = async (...ids: string[]) => {
    for (const id of ids) await queue.add({ id, patient: id.slice(0, 1) });
  };
  const left = async () => (await queue.read()).map(({ id }) => id).join();
  return { ...queue, enqueue: queue.add, calls, add, left };
}

beforeEach(() => {
  phone.stored.clear();
  Object.assign(phone, { user: 'anna', isOffline: false });
  vi.useRealTimers();
});

test.each([
  ['no answer ends the pass', noAnswer, 'a1', 'a1,a2,b1'],
  ['an ended session too', refusal('AUTH_REQUIRED'), 'a1', 'a1,a2,b1'],
  ['a refusal for good holds back nothing', refusal('FORBIDDEN: left'), 'a1 a2 b1', 'a1'],
  ['another answer holds back its own group', refusal('TRY_LATER'), 'a1 b1', 'a1,a2'],
  ['so does a broken service', refusal('canceling statement'), 'a1 b1', 'a1,a2'],
])('%s', async (_what, answer, calls, left) => {
  const queue = tryOut({ a1: answer });
  await queue.add('a1', 'a2', 'b1');
  await queue.flush();
  expect([queue.calls.join(' '), await queue.left()]).toEqual([calls, left]);
});

test('what was refused for good waits for a tap, and knows why after a restart', async () => {
  const answers: Record<string, unknown> = { a1: refusal('FORBIDDEN') };
  const queue = tryOut(answers);
  await queue.add('a1');
  await queue.flush();
  await queue.flush();
  expect(queue.calls).toEqual(['a1']);
  const restarted = tryOut({});
  const [refused] = await restarted.read();
  expect(refused && restarted.failureOf(refused)).toMatchObject({ message: 'FORBIDDEN' });
  expect(await restarted.retry(() => true)).toBe(1);
  expect(await restarted.left()).toBe('');
});

test('many entries of one person go in one call, and only those that were answered for leave', async () => {
  const queue = tryOut({}, 3, ['a2']);
  await queue.add('a1', 'b1', 'a2', 'a3', 'a4');
  expect(await queue.flush()).toBe(4);
  expect(queue.calls).toEqual(['a1,a2,a3', 'b1', 'a4']);
  expect(await queue.left()).toBe('a2');
});

test('by itself a file that fails is sent ever more rarely, and at once for somebody who asks', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const answers: Record<string, unknown> = { a1: noAnswer };
  const queue = tryOut(answers);
  const voice = new Blob(['voice']);
  await queue.enqueue({ id: 'a1', patient: 'a', file: 'voice-a1' }, voice);
  const triesWithin = async (minutes: number) => {
    const before = queue.calls.length;
    for (let passed = 0; passed < minutes * 60; passed += 15) {
      await queue.repeat();
      vi.advanceTimersByTime(15_000);
    }
    return queue.calls.length - before;
  };
  expect(await triesWithin(60)).toBe(33);
  // The network has corrected the phone's clock.
  vi.setSystemTime(Date.now() - 24 * 3_600_000);
  expect(await triesWithin(60)).toBe(30);
  delete answers.a1;
  expect(await queue.flush()).toBe(1);
  expect(files.size).toBe(0);
});

test('nobody sends, sees or removes what somebody else has written', async () => {
  const queue = tryOut({});
  phone.isOffline = true;
  await queue.add('a1');
  await queue.flush();
  phone.user = 'bruno';
  phone.isOffline = false;
  await queue.add('b1');
  await queue.flush();
  expect([queue.calls, await queue.left()]).toEqual([['b1'], '']);
  phone.user = 'anna';
  expect(await queue.flush()).toBe(1);
});
