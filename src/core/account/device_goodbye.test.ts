import { afterEach, expect, test, vi } from 'vitest';
import { sayGoodbye } from './device_goodbye';

afterEach(() => void vi.unstubAllGlobals());

test('whoever signs out after her token has ended frees the account with a new one', async () => {
  const heard: string[] = [];
  vi.stubGlobal('localStorage', { getItem: () => null });
  vi.stubGlobal('location', { origin: 'https://tuvela.test' });
  vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
    const headers = new Headers(init.headers);
    // The authentication service refuses a page that sends this.
    if (address.includes('/auth/') && headers.has('Content-Profile')) throw new TypeError('Failed to fetch');
    if (address.endsWith('grant_type=refresh_token')) {
      expect(init.body).toBe('{"refresh_token":"kept"}');
      return Response.json({ access_token: 'new', refresh_token: 'next' });
    }
    if (headers.get('Authorization') !== 'Bearer new') return new Response(null, { status: 401 });
    heard.push(address.replace(/^.*\/v1\//, ''));
    return new Response(null, { status: 204 });
  });
  await sayGoodbye({ access_token: 'ended', refresh_token: 'kept', user: { id: 'mother' } }, true);
  expect(heard).toEqual(['rpc/logout_session', 'logout?scope=local']);
});
