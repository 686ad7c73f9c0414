import { afterEach, expect, test, vi } from 'vitest';

vi.mock('./settings', () => ({ backendSettings: () => ({ url: 'https://app.test/backend' }) }));
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const ok = async () => new Response(null, { status: 204 });
const headers = { Authorization: 'Bearer anna' };

/** How each body goes out, after what is answered to the harmless question that goes first. */
async function sendAfter(...answers: (() => Promise<Response>)[]) {
  vi.resetModules();
  const { fetchOnce } = await import('./fetch_once');
  const sent: string[] = [];
  vi.stubGlobal('fetch', (address: string, { body, ...init }: RequestInit) => {
    const isQuestion = address.endsWith('/rpc/current_user_id');
    expect(init.headers).toMatchObject(headers);
    sent.push(`${isQuestion ? 'question' : 'change'} as ${typeof body === 'string' ? 'text' : 'stream'}`);
    return (answers.shift() ?? ok)();
  });
  const send = (address = '/backend/rest/v1/rpc/request_transport') =>
    fetchOnce(new URL(address, 'https://app.test').href, { method: 'POST', headers, body: '{}' });
  return { sent, send };
}

test.each([
  ['a way that carries streams', [ok], ['question as stream', 'change as stream']],
  [
    'a kept connection that was dead',
    [lost, ok],
    ['question as stream', 'question as stream', 'change as stream'],
  ],
  [
    'a browser that writes a word in the place of a stream',
    [async () => new Response(null, { status: 400 })],
    ['question as stream', 'change as text'],
  ],
])('%s', async (_way, answers, expected) => {
  const { sent, send } = await sendAfter(...answers);
  await send();
  expect(sent).toEqual(expected);
  await send();
  expect(sent.slice(expected.length)).toEqual(expected.slice(-1));
});

test('the way is tried again once something has been lost on it, and only the own one', async () => {
  const { sent, send } = await sendAfter(ok, lost);
  await expect(send()).rejects.toThrow();
  await send();
  await send();
  await send('https://operator.test/calls');
  expect(sent.slice(2)).toEqual([
    'question as stream',
    'change as stream',
    'change as stream',
    'change as text',
  ]);
});

test('the way is tried again after a phone has slept, and once for all that is sent together', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { sent, send } = await sendAfter();
  await Promise.all([send(), send()]);
  vi.setSystemTime(Date.now() + 3_600_000);
  await Promise.all([send(), send()]);
  expect(sent.filter((what) => what === 'question as stream')).toHaveLength(2);
});

test('a line that hangs carries streams once it has carried any', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const late = () => Promise.reject(new DOMException('signal timed out', 'TimeoutError'));
  const { sent, send } = await sendAfter(ok, ok, late, late);
  await send();
  vi.setSystemTime(Date.now() + 3_600_000);
  await send();
  expect(sent.at(-1)).toBe('change as stream');
  const other = await sendAfter(late, late);
  await other.send();
  expect(other.sent.at(-1)).toBe('change as text');
});
