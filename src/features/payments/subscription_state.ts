import { queryOptions } from '@tanstack/react-query';
import type { SubscriptionStateRow } from '../../../contract/payments';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, toJsonMapOrNull } from '../../core/backend/json_map';

/** How the person stands with the monthly subscription of her own account. */
export interface SubscriptionState {
  /** The operator has approved the account; only then is there something to pay. */
  isApproved: boolean;
  isActive: boolean;
  priceMinor: number | null;
  currency: string | null;
  /** The organisation that pays. */
  orgId: string | null;
  planCode: string | null;
}

export function parseSubscriptionState(answer: unknown): SubscriptionState {
  const map = toJsonMapOrNull(answer);
  if (!map) throw new TypeError('The subscription state is missing');
  const { flag, number, text } = fieldsOf<SubscriptionStateRow>(map);
  const price = number('price_minor');
  return {
    isApproved: flag('approved'),
    isActive: flag('active'),
    priceMinor: price == null ? null : Math.trunc(price),
    currency: text('currency')?.trim() ?? null,
    orgId: text('org_id'),
    planCode: text('plan_code'),
  };
}

export const subscriptionStateProvider = queryOptions({
  queryKey: ['my_subscription_state'],
  queryFn: async () => parseSubscriptionState(await callAppRpc('my_subscription_state')),
});
