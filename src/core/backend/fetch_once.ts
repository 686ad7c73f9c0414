import { headersOf } from './request_headers';
import { backendSettings } from './settings';

/** For so long the way to the backend is trusted after an answer, and so long a try of it may take, in milliseconds. */
const longestTrust = 60_000;
const longestTry = 5_000;

/** An older browser sends a word in the place of a stream, which the backend can't read. */
let sendsStreams = true;
let hasCarried = false;
let wayIsOpen: Promise<boolean> | null = null;
let answeredAt = 0;

/** For every answer of the backend, whatever was asked. */
export function noteAnswer(): void {
  answeredAt = Date.now();
}

/** Each try needs a new one. */
const asStream = (init: RequestInit): RequestInit & { duplex: 'half' } => ({
  ...init,
  body: new Response(init.body ?? '').body,
  duplex: 'half',
});

/**
 * Only HTTP/2 carries them: a harmless question goes first. Whoever sends asks it too, as the backend needn't answer
 * somebody who isn't signed in.
 */
async function areStreamsAnswered(sender: string | null): Promise<boolean> {
  const { url, publishableKey } = backendSettings();
  const asked = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  const latest = asked.findLast(({ name, nextHopProtocol }) => name.startsWith(url) && nextHopProtocol);
  if (latest?.nextHopProtocol === 'http/1.1') return false;
  const question = {
    method: 'POST',
    headers: {
      ...headersOf(publishableKey),
      ...(sender && { Authorization: sender }),
      'Content-Type': 'application/json',
      'Content-Profile': 'app',
    },
    body: '{}',
    signal: AbortSignal.timeout(longestTry),
  };
  const ask = () => fetch(`${url}/rest/v1/rpc/current_user_id`, asStream(question));
  // The first one may only find out that a kept connection is dead.
  const reply = await ask().catch(ask);
  noteAnswer();
  sendsStreams = reply.status !== 400;
  hasCarried ||= reply.ok;
  return reply.ok;
}

/** A line that hangs says nothing against streams, and is where a browser would send something twice. */
const isOnlySlow = (failure: Error): boolean => hasCarried && failure.name === 'TimeoutError';

/**
 * Sends something that must not be done twice. When a kept connection breaks before the answer, a browser sends a request
 * again by itself, and reports what came of the second one. A stream it can't send again: the request fails, and whoever
 * has sent it decides what to do.
 */
export const fetchOnce: typeof fetch = async (input, init = {}) => {
  const isOurs = String(input).startsWith(new URL(backendSettings().url).origin);
  if (!sendsStreams || !isOurs || !['POST', 'PATCH'].includes(init.method ?? '')) return fetch(input, init);
  // By the phone's clock, which may be set back, and goes on while the phone sleeps and connections die.
  if (Math.abs(Date.now() - answeredAt) > longestTrust) {
    wayIsOpen = null;
    // Whatever is sent meanwhile waits for the same answer.
    noteAnswer();
  }
  wayIsOpen ??= areStreamsAnswered(new Headers(init.headers).get('Authorization')).catch(isOnlySlow);
  if (!(await wayIsOpen)) {
    wayIsOpen = null;
    return fetch(input, init);
  }
  return fetch(input, asStream(init)).catch((failure) => {
    wayIsOpen = null;
    throw failure;
  });
};
