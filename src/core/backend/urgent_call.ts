import type { AnswerOf, AppProcedures, ParamsOf } from '../../../contract/backend';
import { goFirst, isOffline } from '../platform/network';
import { withTimeLimit } from '../platform/time_limit';
import { readBackendClient } from './backend';
import { sendDirectly } from './direct_request';
import { sendWithToken } from './live_token';
import { mustBeOwnAnswer } from './own_answer';
import { readStoredSession } from './stored_session';

const longestAnswer = 15_000;

/** Renewing a token that still holds would cost a way to the backend and back. */
async function tokenThatHolds(): Promise<string | undefined> {
  const { access_token: token, expires_at: end = 0 } = readStoredSession() ?? {};
  if (token && end * 1000 > Date.now() + longestAnswer) return token;
  return (await readBackendClient()).accessToken();
}

/**
 * Calls a remote procedure of the schema "app" for which somebody's life may depend on every second. It goes before
 * all other requests, and soon says when it has failed.
 */
export const callAppRpcFirst = <Name extends keyof AppProcedures>(
  name: Name,
  params: ParamsOf<AppProcedures[Name]>,
): Promise<AnswerOf<AppProcedures[Name]>> =>
  goFirst(() => {
    const send = async () => {
      // Without a network the client would try for as long as this may take to renew a token that has ended.
      if (isOffline()) throw new TypeError('Failed to fetch');
      const reply = await sendWithToken(tokenThatHolds, (token) =>
        sendDirectly(`rest/v1/rpc/${name}`, token, params, {
          priority: 'high',
          signal: AbortSignal.timeout(longestAnswer),
        }),
      );
      // A procedure without an answer sends nothing at all.
      const answer = JSON.parse((await mustBeOwnAnswer(reply).text()) || 'null');
      if (!reply.ok) throw answer;
      return answer;
    };
    return withTimeLimit(send(), longestAnswer);
  });
