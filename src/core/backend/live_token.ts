import { noteTokenEnded } from './stored_session';
import { reportUnknownCaller } from './unknown_caller';

/** In the words of the tables and procedures, and of the storage. */
const ended = /JWT expired|claim timestamp check failed/;

/**
 * Sends a request with the token of whoever is signed in. One that has ended earlier than this phone believes is
 * renewed, and the request sent again.
 */
export async function sendWithToken(
  tokenInForce: () => Promise<string | undefined>,
  send: (token: string | undefined) => Promise<Response>,
): Promise<Response> {
  const token = await tokenInForce();
  const reply = await send(token);
  if (!token || reply.ok) return reply;
  const refusal = await reply.clone().text();
  if (refusal.includes('AUTH_REQUIRED')) reportUnknownCaller();
  if (!ended.test(refusal)) return reply;
  noteTokenEnded(token);
  return send(await tokenInForce());
}
