import { userIdOrNull } from './stored_session';

/** In milliseconds. Whoever looks every few seconds whether there is something doesn't ask about each empty answer. */
const longestTrust = 60_000;

/** Nothing found, no such row or file, no right to add one: so somebody is answered too who isn't known any more. */
async function mayBeHidden(reply: Response, method = 'GET'): Promise<boolean> {
  if (reply.status === 406) return true;
  if ([400, 403].includes(reply.status))
    return /row-level security|"not_found"/.test(await reply.clone().text());
  // Procedures say themselves that a session has ended.
  const isLong = Number(reply.headers.get('Content-Length')) > 100;
  return reply.ok && method === 'GET' && !isLong && (await reply.clone().text()) === '[]';
}

/**
 * From a session that has ended the tables hide everything, as if a patient had no allergies. So an empty answer counts
 * only once the backend has said that it still knows who is asking.
 */
export function noticeHiddenRows(send: typeof fetch, isKnown: () => Promise<boolean>): typeof fetch {
  /** By the phone's own clock, which goes on while it sleeps. It may also be turned back. */
  const trustedSince = new Map<string, number>();
  const isTrusted = (address: string, at: number): boolean => {
    const age = at - (trustedSince.get(address) ?? Number.NaN);
    return age >= 0 && age < longestTrust;
  };
  let latest = { askedAt: -1, answer: Promise.resolve(false) };

  /** What opens a page together asks once. */
  function isKnownSince(moment: number): Promise<boolean> {
    if (latest.askedAt < moment) latest = { askedAt: performance.now(), answer: isKnown() };
    return latest.answer;
  }

  return async (input, init) => {
    const sentAt = Date.now();
    const order = performance.now();
    const isSignedIn = userIdOrNull() != null;
    const reply = await send(input, init);
    if (!isSignedIn || !(await mayBeHidden(reply, init?.method))) return reply;
    const address = String(input);
    if (isTrusted(address, sentAt)) return reply;
    if (!(await isKnownSince(order))) {
      return Response.json({ code: 'P0001', message: 'AUTH_REQUIRED' }, { status: 400 });
    }
    trustedSince.set(address, sentAt);
    return reply;
  };
}
