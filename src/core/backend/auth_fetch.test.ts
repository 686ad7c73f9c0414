import { afterEach, expect, test, vi } from 'vitest';
import { authFetch } from './auth_fetch';
import { sessionStorageKey } from './stored_session';

afterEach(() => void vi.unstubAllGlobals());

const sessionOf = (id: string, refresh_token: string) => ({ refresh_token, user: { id } });
const mothers = sessionOf('mother', 'first');

/** Asks in the mother's name; the phone holds another session by the time the answer arrives. */
async function askWhile(path: string, storedThen: object | null): Promise<Response> {
  const stored = new Map([[sessionStorageKey, JSON.stringify(mothers)]]);
  vi.stubGlobal('localStorage', { getItem: (key: string) => stored.get(key) ?? null });
  vi.stubGlobal('fetch', async () => {
    stored.set(sessionStorageKey, JSON.stringify(storedThen));
    return Response.json(sessionOf('mother', 'second'));
  });
  return authFetch(`/auth/v1/${path}`, { body: JSON.stringify({ refresh_token: 'first' }) });
}

test.each([
  ['nothing has happened', mothers, sessionOf('mother', 'second')],
  ['another tab has renewed it too', sessionOf('mother', 'third'), sessionOf('mother', 'third')],
  ['somebody else has signed in', sessionOf('nurse', 'other'), sessionOf('nurse', 'other')],
  ['she has signed out', null, { error_code: 'refresh_token_not_found' }],
])('a renewal leaves the client with the right session when %s', async (_case, storedThen, answer) => {
  const reply = await askWhile('token?grant_type=refresh_token', storedThen);
  expect(await reply.json()).toMatchObject(answer);
});

const refusal = (status: number, code: string) => Response.json({ code, message: '' }, { status });

test.each([
  [refusal(400, 'refresh_token_not_found'), 400],
  [refusal(400, 'user_banned'), 400],
  [refusal(409, 'conflict'), 503],
  [refusal(400, 'bad_json'), 503],
  [refusal(500, 'unexpected_failure'), 503],
  [new Response('<html>Bad gateway</html>', { status: 403 }), 503],
  [refusal(429, 'over_request_rate_limit'), 503],
])('a renewal refused with %o reaches the client as %i', async (answer, status) => {
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(mothers) });
  const send = vi.fn(async () => answer);
  vi.stubGlobal('fetch', send);
  const renew = () =>
    authFetch('/token?grant_type=refresh_token', { body: JSON.stringify({ refresh_token: 'first' }) });
  expect((await renew()).status).toBe(status);
  // Further tries would keep the service from whoever shares this phone's address.
  if (answer.status !== 429) return;
  expect((await renew()).status).toBe(503);
  expect(send).toHaveBeenCalledOnce();
});

test('a second factor confirmed after its owner has signed out opens nothing', async () => {
  await expect(askWhile('factors/1/verify', null)).rejects.toThrow('The session is over');
});
