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

test('a request that waits for a new token is not sent for whoever has signed in meanwhile', async () => {
  const stored = { user: { id: 'nurse' } };
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(stored) });
  vi.stubGlobal('navigator', { onLine: true });
  const send = vi.fn();
  const auth = {
    async getSession() {
      stored.user.id = 'colleague';
      return { data: { session: { access_token: 'of the colleague' } }, error: null };
    },
  };
  const request = authorisedFetch(auth as unknown as GoTrueClient, 'key', send)('/rpc/save_handoff');
  await expect(request).rejects.toThrow('Somebody else is signed in');
  expect(send).not.toHaveBeenCalled();
});
