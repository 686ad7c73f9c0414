import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { isSureRefusal } from '../../core/errors/refusal';
import type { Wording } from '../../core/text/wording';
import { useWork } from '../../core/ui/pages/use_work';
import { type BegunPayment, forgetBegunPayment, keepBegunPayment, type PaidFor } from './begun_payment';
import {
  createSubscriptionCheckout,
  initiateMobileMoneyPayment,
  paymentAdvice,
  paymentErrorMessage,
  paymentStatusMessage,
  readPaymentStatus,
  requestManualPayment,
} from './plan_payment';
import { subscriptionStateProvider } from './subscription_state';

type SheetAction = 'pay' | 'code' | 'check';

interface Message {
  text: Wording;
  isError: boolean;
}

const requestSent: Message = {
  isError: false,
  text: [
    'Demande envoyée : validez le paiement sur votre téléphone, puis touchez « Vérifier le paiement ».',
    'Request sent: approve the payment on your phone, then tap “Check payment”.',
  ],
};

const messageOf = ({ message: text, isError }: ReturnType<typeof paymentStatusMessage>): Message => ({
  text,
  isError,
});

/** What there is to say about a payment that was begun before the sheet opened. */
function earlierMessage(earlier: BegunPayment | null): Message | null {
  if (earlier?.hasSucceeded) return messageOf(paymentStatusMessage('succeeded'));
  return earlier?.isSent ? requestSent : null;
}

const newKey = () => `app-${crypto.randomUUID()}`;

/** One payment, whatever is tried until the sheet closes; `earlier` is one that was begun before. */
export function usePlanPayment(paidFor: PaidFor, earlier: BegunPayment | null) {
  const holders = useQueryClient();
  const [idempotencyKey, setIdempotencyKey] = useState(() => earlier?.idempotencyKey ?? newKey());
  const [paymentId, setPaymentId] = useState(earlier?.paymentId ?? null);
  const [code, setCode] = useState(earlier?.code ?? null);
  const [isAsked, setAsked] = useState(earlier?.isAsked ?? false);
  const [isSent, setSent] = useState(earlier?.isSent ?? false);
  const [isOver, setOver] = useState(earlier?.hasSucceeded ?? false);
  const [message, setMessage] = useState(() => earlierMessage(earlier));
  const [latest, setLatest] = useState<SheetAction>('pay');
  const { isBusy, failure, run } = useWork();

  /** On a phone without room for it the payment goes on as long as the sheet is open. */
  const keep = (payment: Parameters<typeof keepBegunPayment>[1]) =>
    keepBegunPayment(paidFor, payment).catch(() => {});

  async function ensureCheckout(): Promise<string> {
    if (paymentId != null) return paymentId;
    // A facility's payment must not go out without the facility.
    const isOwn = paidFor.privateRelationshipId == null;
    const state = isOwn ? await holders.ensureQueryData(subscriptionStateProvider) : null;
    const checkOut = async (key: string) => {
      // Its answer may be lost, and the sheet closed. Under another key it would be refused as somebody else's.
      await keep({ paymentId: null, idempotencyKey: key, code: null, isAsked: false, isSent: false });
      return createSubscriptionCheckout({ ...paidFor, idempotencyKey: key, orgId: state?.orgId ?? null });
    };
    let id = await checkOut(idempotencyKey);
    // One that was begun days ago has run out since.
    if (earlier?.idempotencyKey && paymentStatusMessage(await readPaymentStatus(id)).isOver) {
      const next = newKey();
      setIdempotencyKey(next);
      id = await checkOut(next);
    }
    setPaymentId(id);
    await keep({ paymentId: id, code: null, isAsked: false, isSent: false });
    return id;
  }

  /** Answers whether the payment is over, and then says how it has ended. */
  async function hasEnded(id: string, tellsWaiting: boolean): Promise<boolean> {
    const outcome = paymentStatusMessage(await readPaymentStatus(id));
    if (outcome.isOver) {
      await forgetBegunPayment(paidFor).catch(() => {});
      setOver(true);
    }
    if (outcome.isOver || tellsWaiting) setMessage(messageOf(outcome));
    return outcome.isOver;
  }

  const runSheetAction = (name: SheetAction, action: () => Promise<unknown>) =>
    run(() => {
      setLatest(name);
      setMessage(null);
      return action();
    });

  /** Whoever has approved an earlier request by now isn't asked for the money again. */
  const pursue = (name: SheetAction, action: (id: string) => Promise<unknown>) =>
    runSheetAction(name, async () => {
      if (paymentId == null || !(await hasEnded(paymentId, false))) await action(await ensureCheckout());
    });

  return {
    code,
    /** Her phone was asked to approve it, or may have been. */
    isAsked,
    isOver,
    message: failure === null ? message : { text: paymentErrorMessage(failure), isError: true },
    advice: failure === null ? null : paymentAdvice(failure),
    payByMobileMoney: (phone: string) =>
      pursue('pay', async (id) => {
        const noteAsked = (isNowSent: boolean) => {
          setAsked(true);
          setSent(isNowSent);
          return keep({ paymentId: id, code, isAsked: true, isSent: isNowSent });
        };
        await initiateMobileMoneyPayment(id, phone).catch(async (failure) => {
          // The request may have reached her phone all the same, also when she looks here again tomorrow.
          if (!isSureRefusal(failure)) await noteAsked(isSent);
          throw failure;
        });
        await noteAsked(true);
        setMessage(requestSent);
      }),
    getAgentPaymentCode: () =>
      pursue('code', async (id) => {
        const given = await requestManualPayment(id);
        await keep({ paymentId: id, code: given, isAsked, isSent });
        setCode(given);
      }),
    /** There is nothing to check before a payment has begun. */
    checkPayment: paymentId == null ? null : () => runSheetAction('check', () => hasEnded(paymentId, true)),
    /** For the button of an action: it turns while its own runs, and is off while another one does. */
    stateOf: (name: SheetAction) => ({
      busy: isBusy && latest === name,
      disabled: isBusy && latest !== name,
    }),
  };
}
