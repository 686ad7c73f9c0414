import { afterEach, expect, test, vi } from 'vitest';
import { toAppError } from '../errors/app_error';
import { callServiceApi, getPublicServiceApi, postServiceAudio } from './service_api';

const accessToken = vi.fn(async () => 'token');
vi.mock('./backend', () => ({ readBackendClient: async () => ({ accessToken: () => accessToken() }) }));
vi.mock('./settings', () => ({
  backendSettings: () => ({ url: 'http://backend.test', serviceUrl: 'http://operator.test' }),
}));
afterEach(() => void vi.unstubAllGlobals());

const sound = new Uint8Array([0, 255, 10]);

test.each([
  [
    'sound as its bytes',
    () => postServiceAudio('/appointments/1/transcription/audio?offset_ms=0', sound),
    'audio/l16;rate=16000;channels=1',
    sound,
  ],
  [
    'anything else as JSON',
    () => callServiceApi('POST', '/calls', { phone: null }),
    'application/json',
    new TextEncoder().encode('{"phone":null}'),
  ],
  ['nothing without a type', () => callServiceApi('POST', '/calls'), null, new Uint8Array()],
])('the operator gets %s', async (_what, ask, type, bytes) => {
  const sent: Request[] = [];
  vi.stubGlobal('fetch', async (...request: ConstructorParameters<typeof Request>) => {
    sent.push(new Request(...request));
    return new Response('');
  });
  expect(await ask()).toEqual({});
  expect(sent[0]?.headers.get('content-type')).toBe(type);
  expect(new Uint8Array((await sent[0]?.arrayBuffer()) ?? [])).toEqual(bytes);
});

test('nothing is asked in the name of whoever has signed in meanwhile', async () => {
  const stored = { user: { id: 'patient' } };
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(stored) });
  const send = vi.fn(async () => new Response('{"url":"https://pay.test"}'));
  vi.stubGlobal('fetch', send);
  accessToken.mockImplementationOnce(async () => {
    stored.user.id = 'her brother';
    return 'of her brother';
  });
  await expect(callServiceApi('POST', '/billing/checkout')).rejects.toThrow('Somebody else is signed in');
  expect(send).not.toHaveBeenCalled();
});

test('what something else answers in place of the operator is a missing network, also before a sign-in', async () => {
  vi.stubGlobal('fetch', async () => new Response('<h1>502 Bad Gateway</h1>', { status: 502 }));
  const search = getPublicServiceApi('/reference/facilities?q=clinique');
  expect(toAppError(await search.catch((failure) => failure)).kind).toBe('network');
});
