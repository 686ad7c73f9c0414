import { queryOptions } from '@tanstack/react-query';
import { fieldsOf } from '../../core/backend/json_map';
import { signedInUserId } from '../../core/backend/stored_session';
import { keepForm } from '../../core/form/unfinished_form';
import { paymentStatusMessage, readPaymentStatus } from './plan_payment';

/**
 * A payment that waits for somebody outside the application: for her own approval on the phone, or for an agent. There
 * is no other one for the same plan as long as it waits.
 */
interface WaitingPayment {
  /** Null while it was only asked for: nobody has heard yet whether it exists. */
  paymentId: string | null;
  /** By which the backend knows it again then. */
  idempotencyKey?: string | null;
  /** What an agent has to see; null for mobile money. */
  code: string | null;
  /** Her phone was asked to approve it, or may have been. */
  isAsked: boolean;
  /** The request is known to have gone out. */
  isSent: boolean;
}

/** When it was begun, in milliseconds. */
type KeptPayment = WaitingPayment & { begunAt: number };

export interface BegunPayment extends WaitingPayment {
  /** It went through while nobody was looking. */
  hasSucceeded: boolean;
}

const kept = keepForm('tuvela.agent_payment.v1');

/** What is paid; each person may have one payment waiting for each. */
export interface PaidFor {
  planCode: string;
  privateRelationshipId: string | null;
}

const ownerOf = ({ planCode, privateRelationshipId }: PaidFor): string =>
  [signedInUserId(), planCode, privateRelationshipId].join(' ');

/** The way to an agent is long, and approving it on the phone leads out of the application. */
export const keepBegunPayment = (paidFor: PaidFor, payment: WaitingPayment): Promise<void> =>
  kept.save(ownerOf(paidFor), { ...payment, begunAt: Date.now() } satisfies KeptPayment);

export const forgetBegunPayment = (paidFor: PaidFor): Promise<void> => kept.clear(ownerOf(paidFor));

/** Later on, who pays again means the next month. */
const isNewsFor = 3 * 86_400_000;

async function readBegunPayment(paidFor: PaidFor): Promise<BegunPayment | null> {
  const found = await kept.load(ownerOf(paidFor));
  if (!found) return null;
  const { text, flag, number } = fieldsOf<KeptPayment>(found);
  const payment = {
    paymentId: text('paymentId'),
    idempotencyKey: text('idempotencyKey'),
    code: text('code'),
    isAsked: flag('isAsked'),
    isSent: flag('isSent'),
  };
  if (payment.paymentId == null) return { ...payment, hasSucceeded: false };
  // At the agent's there may be no network; the code is good all the same.
  const status = await readPaymentStatus(payment.paymentId).catch(() => null);
  if (status == null || !paymentStatusMessage(status).isOver) return { ...payment, hasSucceeded: false };
  await forgetBegunPayment(paidFor);
  const isNews = Date.now() - (number('begunAt') ?? 0) < isNewsFor;
  return isNews && !paymentStatusMessage(status).isError ? { ...payment, hasSucceeded: true } : null;
}

/** The payment that was begun earlier and still waits, or has gone through since then. */
export const begunPaymentProvider = (paidFor: PaidFor) =>
  queryOptions({
    queryKey: ['begun_payment', paidFor],
    queryFn: () => readBegunPayment(paidFor),
    staleTime: 0,
    gcTime: 0,
    refetchOnReconnect: false,
  });
