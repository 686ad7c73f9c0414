import type { World } from '../world';
import { AuthFailure } from './auth_failure';

const burst = 30;
/** In milliseconds. */
const timeForAnother = 2_000;

/**
 * New accounts, sign-ins and renewals of one network address share a budget, also when thousands of phones stand behind
 * it, as with a mobile carrier. It fills up again with time.
 */
export const spendSignIn = (request: Request, world: World): void =>
  spendTry(request.headers.get('x-forwarded-for') ?? '', world);

/** Also for each account whose six digits somebody guesses, from wherever that is. */
export function spendTry(address: string, { signInBudgets, clock }: World): void {
  const now = clock.milliseconds();
  const { left, at } = signInBudgets.get(address) ?? { left: burst, at: now };
  const present = Math.min(burst, left + Math.max(0, now - at) / timeForAnother);
  if (present < 1) throw new AuthFailure(429, 'over_request_rate_limit', 'Request rate limit reached');
  signInBudgets.set(address, { left: present - 1, at: now });
}
