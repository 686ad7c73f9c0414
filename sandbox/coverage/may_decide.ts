import type { Caller } from '../engine/caller';
import { RestError } from '../engine/rest/rest_error';

/** Who publishes plans or decides on memberships speaks for an organisation, and has signed in with a second factor. */
export function mustDecideFor(caller: Caller, organisationId: string): void {
  caller.mustManage(organisationId);
  if (caller.hasSecondFactor) return;
  throw new RestError(403, '42501', 'permission denied: a second factor is required');
}
