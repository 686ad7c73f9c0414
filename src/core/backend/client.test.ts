import { AuthRetryableFetchError, type GoTrueClient } from '@supabase/auth-js';
import { afterEach, expect, test, vi } from 'vitest';
import { authorisedFetch } from './client';

afterEach(() => void vi.unstubAllGlobals());

test('a token that the network keeps from being renewed stops the request, instead of leaving it without one', async () => {
  const send = vi.fn();
  vi.stubGlobal('fetch', send);
  vi.stubGlobal('navigator', { onLine: true });
  const failure = new AuthRetryableFetchError('Failed to fetch', 0);
  const auth = { getSession: async () => ({ data: { session: null }, error: failure }) };
  await expect(authorisedFetch(auth as GoTrueClient, 'key')('/rpc/current_user_id')).rejects.toBe(failure);
  expect(send).not.toHaveBeenCalled();
});

test('all requests wait for the same renewal, which may take as long as an outage', async () => {
  vi.stubGlobal('localStorage', { getItem: () => null });
  vi.stubGlobal('navigator', { onLine: true });
  let answer = (_session: unknown) => {};
  const getSession = vi.fn(() => new Promise((resolve) => (answer = resolve)));
  const ask = authorisedFetch({ getSession } as unknown as GoTrueClient, 'key', async () => Response.json(1));
  const replies = ['/rpc/my_inbox', '/rpc/send_message', '/rpc/my_unread_total'].map((path) => ask(path));
  await vi.waitFor(() => expect(getSession).toHaveBeenCalled());
  answer({ data: { session: { access_token: 'new' } }, error: null });
  expect(await Promise.all(replies)).toHaveLength(3);
  expect(getSession).toHaveBeenCalledOnce();
});

test.each([
  ['the tables', 401, { code: 'PGRST303', message: 'JWT expired' }],
  ['the storage', 400, { statusCode: '403', message: '"exp" claim timestamp check failed' }],
])('a token that has ended for %s is renewed, whatever the clock says', async (_service, status, refusal) => {
  const later = Date.now() / 1000 + 3600;
  const stored = { session: JSON.stringify({ access_token: 'old', expires_at: later }) };
  vi.stubGlobal('localStorage', {
    getItem: () => stored.session,
    setItem: (_key: string, session: string) => Object.assign(stored, { session }),
  });
  vi.stubGlobal('navigator', { onLine: true });
  const auth = {
    async getSession() {
      expect(JSON.parse(stored.session).expires_at).toBeLessThan(later);
      return { data: { session: { access_token: 'new' } }, error: null };
    },
  };
  const send = vi.fn(async (_input: RequestInfo | URL, init?: RequestInit) =>
    new Headers(init?.headers).get('authorization') === 'Bearer new'
      ? Response.json('done')
      : Response.json(refusal, { status }),
  );
  const reply = await authorisedFetch(auth as unknown as GoTrueClient, 'key', send)('/', { method: 'POST' });
  expect(await reply.json()).toBe('done');
  expect(send).toHaveBeenCalledTimes(2);
});

test.each([
  [new Response('{"code":"PGRST002"}', { status: 503 })],
  [new Response('{}', { status: 429 })],
  [new Response('<html>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } })],
])('what something else answers in place of the backend is no answer', async (reply) => {
  vi.stubGlobal('navigator', { onLine: true });
  const auth = { getSession: async () => ({ data: { session: null }, error: null }) };
  const request = authorisedFetch(auth as unknown as GoTrueClient, 'key', async () => reply)('/');
  await expect(request).rejects.toThrow('Failed to fetch');
});

test.each([
  ['a request that waits for a new token is not sent', 'before', 0],
  ['an answer is not handed out that has been on its way', 'after', 1],
])('%s for whoever has signed in meanwhile', async (_what, moment, requests) => {
  const stored = { access_token: 'ended', user: { id: 'nurse' } };
  const signInColleague = () => Object.assign(stored, { user: { id: 'colleague' } });
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(stored) });
  vi.stubGlobal('navigator', { onLine: true });
  const send = vi.fn(async () => {
    signInColleague();
    return Response.json({ full_name: 'The nurse' });
  });
  const auth = {
    async getSession() {
      if (moment === 'before') signInColleague();
      return { data: { session: { access_token: 'new' } }, error: null };
    },
  };
  const request = authorisedFetch(auth as unknown as GoTrueClient, 'key', send)('/rpc/my_home_summary');
  await expect(request).rejects.toThrow('Somebody else is signed in');
  expect(send).toHaveBeenCalledTimes(requests);
});
