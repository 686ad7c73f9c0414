import type { GoTrueClient } from '@supabase/auth-js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { authorisedFetch } from './client';
import { callAppRpcFirst } from './urgent_call';

beforeEach(() => {
  vi.useFakeTimers();
  const session = { access_token: 'token', expires_at: Date.now() / 1000 + 3600 };
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(session) });
  vi.stubGlobal('location', { origin: 'https://tuvela.test' });
  vi.stubGlobal('navigator', { onLine: true });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('without a network a call for help fails at once, also with a token that has ended', async () => {
  vi.stubGlobal('localStorage', { getItem: () => '{"access_token":"token","expires_at":1}' });
  vi.stubGlobal('navigator', { onLine: false });
  await expect(callAppRpcFirst('decline_emergency', { p_event: 'a' })).rejects.toThrow('Failed to fetch');
});

test('nothing else leaves the phone before the alert has, or has failed after 15 s', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  const alert = callAppRpcFirst('decline_emergency', { p_event: 'a' });
  const hasFailed = expect(alert).rejects.toThrow('The time limit has passed');
  const send = vi.fn(async () => new Response());
  const other = authorisedFetch({} as GoTrueClient, 'key', send)('/rpc/my_inbox');
  await vi.advanceTimersByTimeAsync(14_900);
  expect(send).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  await hasFailed;
  await other;
  expect(send).toHaveBeenCalledOnce();
});
