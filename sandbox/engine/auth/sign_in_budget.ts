import type { World } from '../world';
import { AuthFailure } from './auth_failure';

const burst = 30;
/** In milliseconds. */
const timeForAnother = 2_000;

/**
 * Sign-ins and renewals of one network address share a budget, also when thousands of phones stand behind it, as with a
 * mobile carrier. It fills up again with time.
 */
export function spendSignIn(request: Request, { signInBudgets, clock }: World): void {
  const address = request.headers.get('x-forwarded-for') ?? '';
  const now = clock.milliseconds();
  const { left, at } = signInBudgets.get(address) ?? { left: burst, at: now };
  const present = Math.min(burst, left + Math.max(0, now - at) / timeForAnother);
  if (present < 1) throw new AuthFailure(429, 'over_request_rate_limit', 'Request rate limit reached');
  signInBudgets.set(address, { left: present - 1, at: now });
}
