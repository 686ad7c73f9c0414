import type { QueryClient } from '@tanstack/react-query';
import type { FollowRequestRow } from '../../../contract/care_team';
import { AppError } from '../../core/errors/app_error';
import { pushView } from '../../core/navigation/page_stack';
import { PlanPaymentSheet } from '../payments/plan_payment_sheet';
import { privateDoctorPlan, subscriptionPlansProvider } from '../payments/subscription_plans';
import { renewMyDoctors } from './follow_requests';

/** Lets the patient pay a private doctor who has accepted; the doctor begins with the payment. */
export async function payPrivateFollow(request: FollowRequestRow, holders: QueryClient): Promise<void> {
  const { private_relationship_id: relationshipId } = request;
  const plan = privateDoctorPlan(await holders.fetchQuery(subscriptionPlansProvider));
  if (!plan || relationshipId == null) throw new AppError('generic', null);
  await pushView(<PlanPaymentSheet plan={plan} privateRelationshipId={relationshipId} />, 'sheet');
  await renewMyDoctors(holders);
}
