import { afterEach, expect, test, vi } from 'vitest';
import { callServiceApi, postServiceAudio } from './service_api';

vi.mock('./backend', () => ({ readBackendClient: async () => ({ accessToken: async () => 'token' }) }));
vi.mock('./settings', () => ({ backendSettings: () => ({ serviceUrl: 'http://operator.test' }) }));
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
