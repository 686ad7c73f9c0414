import type { Caller } from '../engine/caller';
import { RestError } from '../engine/rest/rest_error';
import type { Tables } from '../tables';

/** Who publishes plans or decides on memberships speaks for an organisation, with a second factor on her account. */
export function mustDecideFor(caller: Caller, { factors }: Tables, organisationId: string): void {
  caller.mustManage(organisationId);
  if (factors.find(({ userId, verified }) => userId === caller.userId && verified)) return;
  throw new RestError(403, '42501', 'permission denied: a second factor is required');
}
