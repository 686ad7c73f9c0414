import { AuthClient, type GoTrueClient } from '@supabase/auth-js';
import { PostgrestClient } from '@supabase/postgrest-js';
import type { RestClient } from '../../../contract/table_reads';
import { isOffline, untilNothingIsUrgent } from '../platform/network';
import { withTimeLimit } from '../platform/time_limit';
import { compareClock } from '../state/server_clock';
import { authFetch } from './auth_fetch';
import { fetchOnce, noteAnswer } from './fetch_once';
import { noticeHiddenRows } from './hidden_rows';
import { sendWithToken } from './live_token';
import { mustBeOwnAnswer } from './own_answer';
import { headersOf } from './request_headers';
import { backendSettings } from './settings';
import { readStoredSession, sessionStorageKey } from './stored_session';
import { reportUnknownCaller } from './unknown_caller';

export interface BackendClient {
  auth: GoTrueClient;
  rest: RestClient;
  /** The same for what may arrive twice. */
  repeatable: RestClient;
  /** The token of whoever is signed in, renewed where it has to be. */
  accessToken(): Promise<string | undefined>;
  /** Whether the backend still knows whoever is signed in here. */
  isCallerKnown(): Promise<boolean>;
}

/** How long before its end a token is renewed, in milliseconds. */
const renewalMargin = 120_000;
/** How long a request waits for that: long enough for a second try when the first answer is lost. */
const longestRenewal = 20_000;

let renewal: ReturnType<GoTrueClient['getSession']> | null = null;

/**
 * The client tries to renew a session for half a minute, and for each caller anew, one after the other. During an outage
 * the last one would get its answer minutes after the end of that; so all wait for the same one.
 */
function renewedSession(auth: GoTrueClient): ReturnType<GoTrueClient['getSession']> {
  renewal ??= auth.getSession().finally(() => {
    renewal = null;
  });
  return renewal;
}

/**
 * The client hands out its session to one caller after the other. The many requests with which a page begins don't
 * queue for that; only a token that is about to end does, because the client renews it.
 */
async function currentToken(auth: GoTrueClient): Promise<string | undefined> {
  const { access_token: token, expires_at: end = 0 } = readStoredSession() ?? {};
  if (token && end * 1000 > Date.now() + renewalMargin) return token;
  const { data, error } = await withTimeLimit(renewedSession(auth), longestRenewal);
  // Sent without a token, the request would be answered as if nobody were signed in.
  if (error) throw error;
  return data.session?.access_token;
}

/** Every request carries the key of the project and the token of whoever is signed in at that moment. */
export function authorisedFetch(
  auth: GoTrueClient,
  publishableKey: string,
  send: typeof fetch = fetch,
): typeof fetch {
  return async (input, init) => {
    // The client would try for half a minute to renew an expired session first.
    if (isOffline()) throw new TypeError('Failed to fetch');
    const reply = await sendWithToken(
      () => untilNothingIsUrgent().then(() => currentToken(auth)),
      (token) => {
        const headers = new Headers(init?.headers);
        for (const header of Object.entries(headersOf(publishableKey, token))) headers.set(...header);
        return send(input, { ...init, headers });
      },
    );
    compareClock(reply);
    noteAnswer();
    return mustBeOwnAnswer(reply);
  };
}

/** On a line that hangs no answer would ever come, and a button would stay busy for good. */
const longestAnswer = 60_000;

export const withAnswerLimit =
  (send: typeof fetch): typeof fetch =>
  (input, init) =>
    send(input, { ...init, signal: init?.signal ?? AbortSignal.timeout(longestAnswer) });

async function isKnownTo(ask: typeof fetch, address: string): Promise<boolean> {
  const reply = await ask(`${address}/rpc/current_user_id`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'Content-Profile': 'app' },
    body: '{}',
  });
  if (!reply.ok) throw new TypeError('Failed to fetch');
  const isKnown = !['', 'null'].includes(await reply.text());
  if (!isKnown) reportUnknownCaller();
  return isKnown;
}

export function createBackendClient(): BackendClient {
  const { url, publishableKey } = backendSettings();
  const auth = new AuthClient({
    url: `${url}/auth/v1`,
    headers: headersOf(publishableKey),
    fetch: authFetch,
    storageKey: sessionStorageKey,
    flowType: 'pkce',
    persistSession: true,
    autoRefreshToken: true,
    // Another tab may be renewing the session on a slow line. The client would take its turn away and lose the session.
    lockAcquireTimeout: 60_000,
    // The application opens mailed links itself, and tells what has become of them.
    detectSessionInUrl: false,
  });
  const tables = `${url}/rest/v1`;
  const ask = withAnswerLimit(authorisedFetch(auth, publishableKey));
  const isCallerKnown = () => isKnownTo(ask, tables);
  const restOver = (send: typeof fetch) =>
    new PostgrestClient(tables, {
      fetch: noticeHiddenRows(send, isCallerKnown),
      // The holders of data try again themselves; on top of that the client would keep a failure back for 7 s.
      retry: false,
    }) as unknown as RestClient;
  return {
    auth,
    rest: restOver(withAnswerLimit(authorisedFetch(auth, publishableKey, fetchOnce))),
    repeatable: restOver(ask),
    accessToken: () => currentToken(auth),
    isCallerKnown,
  };
}
