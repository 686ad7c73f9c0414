import { queryOptions } from '@tanstack/react-query';
import type { SubscriptionPlan } from '../../../contract/payments';
import { readBackendClient } from '../../core/backend/backend';
import { mustHold } from '../../core/backend/json_map';

async function listSubscriptionPlans() {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('subscription_plans')
    .select()
    .order('price_minor', { ascending: false, nullsFirst: false })
    .throwOnError();
  return mustHold(data, {
    code: 'string',
    name_fr: 'string',
    name_en: 'string',
    price_minor: 'number',
    currency: 'string',
    kind: 'string',
  });
}

/** Everything that can be paid monthly, the dearest first. What pays a private doctor is "PROVIDER_REVENUE". */
export const subscriptionPlansProvider = queryOptions({
  queryKey: ['subscription_plans', 'all'],
  queryFn: listSubscriptionPlans,
});

/** What a patient pays for a doctor of her own. */
export const privateDoctorPlan = (plans: readonly SubscriptionPlan[]) =>
  plans.find(({ revenue_class }) => revenue_class === 'PROVIDER_REVENUE');
