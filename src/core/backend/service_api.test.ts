import { afterEach, expect, test, vi } from 'vitest';
import { callServiceApi } from './service_api';

vi.mock('./backend', () => ({ readBackendClient: async () => ({ accessToken: async () => 'token' }) }));
vi.mock('./settings', () => ({ backendSettings: () => ({ serviceUrl: 'http://operator.test' }) }));
afterEach(() => void vi.unstubAllGlobals());

const sound = new Blob([new Uint8Array([0, 255, 10])], { type: 'audio/l16;rate=16000;channels=1' });

test.each([
  ['sound as its bytes', sound, sound.type, sound],
  ['anything else as JSON', { phone: null }, 'application/json', new Blob(['{"phone":null}'])],
  ['nothing without a type', undefined, null, new Blob()],
])('the operator gets %s', async (_what, body, type, bytes) => {
  const sent: Request[] = [];
  vi.stubGlobal('fetch', async (...request: ConstructorParameters<typeof Request>) => {
    sent.push(new Request(...request));
    return new Response('');
  });
  expect(await callServiceApi('POST', '/calls', body)).toEqual({});
  expect(sent[0]?.headers.get('content-type')).toBe(type);
  expect(await sent[0]?.arrayBuffer()).toEqual(await bytes.arrayBuffer());
});
