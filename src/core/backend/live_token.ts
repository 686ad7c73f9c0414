import { mustBeNobodyElse, noteTokenEnded, userIdOrNull } from './stored_session';
import { reportUnknownCaller } from './unknown_caller';

/** In the words of the tables and procedures, and of the storage. */
const ended = /JWT expired|claim timestamp check failed/;

/**
 * Hands on what is awaited, as long as nobody else signs in on this phone: she would sign what the last one has sent, and
 * be taken for her by the answer.
 */
export function forNobodyElse() {
  const userId = userIdOrNull();
  return async <Result>(awaited: Promise<Result>): Promise<Result> => {
    const result = await awaited;
    mustBeNobodyElse(userId);
    return result;
  };
}

/**
 * Sends a request with the token of whoever is signed in. One that has ended earlier than this phone believes is
 * renewed, and the request sent again.
 */
export async function sendWithToken(
  tokenInForce: () => Promise<string | undefined>,
  send: (token: string | undefined) => Promise<Response>,
): Promise<Response> {
  const hers = forNobodyElse();
  const token = await hers(tokenInForce());
  const reply = await hers(send(token));
  if (!token || reply.ok) return reply;
  const refusal = await reply.clone().text();
  if (refusal.includes('AUTH_REQUIRED')) reportUnknownCaller();
  if (!ended.test(refusal)) return reply;
  noteTokenEnded(token);
  return hers(send(await hers(tokenInForce())));
}
