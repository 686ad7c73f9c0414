import { beforeEach, expect, test, vi } from 'vitest';
import { sendLastWord } from './last_word';

const phone = vi.hoisted(() => ({ renewed: 'new' as string | undefined }));
vi.mock('../../core/backend/backend', () => ({
  readBackendClient: async () => ({ accessToken: async () => phone.renewed }),
}));
vi.mock('../../core/platform/network', () => ({ untilNextTry: async () => {} }));

const heard = vi.fn();
beforeEach(() => {
  heard.mockClear();
  vi.stubGlobal('localStorage', {
    getItem: () => JSON.stringify({ access_token: 'old', user: { id: 'anna' } }),
    setItem: () => {},
  });
  vi.stubGlobal('location', { origin: 'https://tuvela.test' });
  vi.stubGlobal('fetch', async (_address: string, { headers }: RequestInit) => {
    const token = new Headers(headers).get('authorization');
    heard(token);
    return new Response('{}', { status: token === 'Bearer new' ? 200 : 401 });
  });
});

test.each([
  ['with a new token when the old one has ended', 'new', ['Bearer old', 'Bearer new']],
  ['no more once nobody is signed in', undefined, ['Bearer old']],
  ['no more when a new token is refused too', 'old', ['Bearer old']],
])('who hangs up says so %s', async (_what, renewed, tokens) => {
  phone.renewed = renewed;
  await sendLastWord('call', 'hang up');
  expect(heard.mock.calls.flat()).toEqual(tokens);
});
