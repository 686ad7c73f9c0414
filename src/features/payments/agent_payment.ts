import { queryOptions } from '@tanstack/react-query';
import { fieldsOf } from '../../core/backend/json_map';
import { signedInUserId } from '../../core/backend/stored_session';
import { keepForm } from '../../core/form/unfinished_form';
import { paymentOutcome, readPaymentStatus } from './plan_payment';

/** A payment whose code is to be shown to an agent. */
export interface AgentPayment {
  paymentId: string;
  code: string;
}

const kept = keepForm('tuvela.agent_payment.v1');

/** What is paid; each person may have a code for each. */
export interface PaidFor {
  planCode: string;
  privateRelationshipId: string | null;
}

const ownerOf = ({ planCode, privateRelationshipId }: PaidFor): string =>
  [signedInUserId(), planCode, privateRelationshipId].join(' ');

/** The way to an agent is long, and as long as the payment waits there is no other code for it. */
export const keepAgentPayment = (paidFor: PaidFor, payment: AgentPayment): Promise<void> =>
  kept.save(ownerOf(paidFor), payment);

export const forgetAgentPayment = (paidFor: PaidFor): Promise<void> => kept.clear(ownerOf(paidFor));

async function readAgentPayment(paidFor: PaidFor): Promise<AgentPayment | null> {
  const found = await kept.load(ownerOf(paidFor));
  if (!found) return null;
  const { requiredText } = fieldsOf<AgentPayment>(found);
  const payment = { paymentId: requiredText('paymentId'), code: requiredText('code') };
  // At the agent's there may be no network; the code is good all the same.
  const status = await readPaymentStatus(payment.paymentId).catch(() => null);
  if (status === null || !paymentOutcome(status).isOver) return payment;
  await forgetAgentPayment(paidFor);
  return null;
}

/** The code that was given out earlier and still waits for its agent. */
export const agentPaymentProvider = (paidFor: PaidFor) =>
  queryOptions({
    queryKey: ['agent_payment', paidFor],
    queryFn: () => readAgentPayment(paidFor),
    staleTime: 0,
    gcTime: 0,
    refetchOnReconnect: false,
  });
