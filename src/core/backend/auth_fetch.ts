import { readStoredSession } from './stored_session';

/** On a line that hangs no answer would ever come: buttons would stay busy, and a lost renewal would stop everything. */
const longestAnswer = 15_000;

/**
 * Many phones are an hour or more off. Told only how long a token lasts, the client reckons its end by the phone's
 * own clock; told the server's time, it would renew the token before every request, or far too late.
 */
async function askWithoutServerTime(...[input, init]: Parameters<typeof fetch>): Promise<Response> {
  const reply = await fetch(input, { ...init, signal: AbortSignal.timeout(longestAnswer) });
  const { status, headers } = reply;
  if (status !== 200) return reply;
  return Response.json({ ...(await reply.json()), expires_at: undefined }, { status, headers });
}

/** With these the service says that it doesn't know a session any more, or doesn't let its owner in. */
const endings: readonly unknown[] = [
  'refresh_token_not_found',
  'refresh_token_already_used',
  'session_not_found',
  'session_expired',
  'user_not_found',
  'user_banned',
  // A refresh token that can't be one.
  'validation_failed',
];

let ending: unknown = null;

/** Whether the session of this phone has ended because its owner isn't let in any more. */
export const isBanned = (): boolean => ending === 'user_banned';

async function endsSession(reply: Response): Promise<boolean> {
  if (![400, 401, 403].includes(reply.status)) return false;
  const refusal = await reply
    .clone()
    .json()
    .catch(() => ({}));
  ending = refusal.error_code ?? refusal.code;
  return endings.includes(ending);
}

/** How long the service is left alone that has had too many requests, from this phone or its neighbours. */
const pause = 10_000;
let pausesUntil = 0;

/**
 * The client gives a session up at almost every refusal of a renewal. Most come from an overload, or from something on
 * the way to the service; then it has to try again.
 */
async function askForRenewal(...request: Parameters<typeof fetch>): Promise<Response> {
  if (performance.now() < pausesUntil) return Response.json({}, { status: 503 });
  const reply = await askWithoutServerTime(...request);
  if (reply.ok || (await endsSession(reply))) return reply;
  if (reply.status === 429) pausesUntil = performance.now() + pause;
  return Response.json({}, { status: 503 });
}

const sessionIsOver = () =>
  Response.json({ error_code: 'refresh_token_not_found', msg: 'The session is over' }, { status: 400 });

/**
 * The session may have ended or been renewed while the answer was on its way, here or in another tab. The client
 * then goes on with what is stored now, instead of bringing the old session back or removing the new one.
 */
async function renew(...[input, init]: Parameters<typeof fetch>): Promise<Response> {
  const { refresh_token: sent } = JSON.parse(String(init?.body));
  const isStored = () => readStoredSession()?.refresh_token === sent;
  const reply = isStored() ? await askForRenewal(input, init) : null;
  if (reply && isStored()) return reply;
  const stored = readStoredSession();
  return stored ? Response.json(stored) : sessionIsOver();
}

/** How the client asks the authentication service. */
export const authFetch: typeof fetch = async (input, init) => {
  if (String(input).endsWith('grant_type=refresh_token')) return renew(input, init);
  const userId = readStoredSession()?.user?.id;
  const reply = await askWithoutServerTime(input, init);
  // The client would store the answer as the session of somebody who has signed out meanwhile.
  if (userId && readStoredSession()?.user?.id !== userId) throw new TypeError('The session is over');
  return reply;
};
