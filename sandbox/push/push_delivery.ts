import type { World } from '../engine/world';

/** After that a phone that was off hears of it in the application. */
const longestWait = { minutes: -1 };

/**
 * Stands in for the push service: a phone fetches what waits for its token, `GET /push/<token>`, and gets each message
 * once.
 */
export function answerPush(_request: Request, token: string, { tables, clock }: World): Response {
  const waiting = tables.pushMessages.where(({ waitingFor }) => waitingFor.includes(token));
  for (const { id, waitingFor } of waiting) {
    tables.pushMessages.update(id, { waitingFor: waitingFor.filter((other) => other !== token) });
  }
  const fresh = waiting.filter(({ sentAt }) => sentAt > clock.now(longestWait));
  return Response.json(fresh.map(({ data, notification }) => ({ data, notification })));
}
