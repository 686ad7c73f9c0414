import type { RefusalCode } from '../../../contract/refusal_code';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { mustHold } from '../../core/backend/json_map';
import { postServiceApi } from '../../core/backend/service_api';
import { queryFailureMessage } from '../../core/errors/app_error';
import { BackendException } from '../../core/errors/backend_exception';
import { type Explain, failureSentence } from '../../core/errors/refusal';
import { toDrcInternationalPhone } from '../../core/text/phone_number';
import type { Wording } from '../../core/text/wording';

interface Checkout {
  planCode: string;
  /** The same at every try, so that the backend finds the payment again when its answer was lost. */
  idempotencyKey: string;
  orgId: string | null;
  privateRelationshipId: string | null;
}

/** Begins a payment, or finds the one that the key has begun; answers its id. */
export async function createSubscriptionCheckout(checkout: Checkout): Promise<string> {
  const { planCode, idempotencyKey, orgId, privateRelationshipId } = checkout;
  const answer = await callAppRpc('create_subscription_checkout', {
    p_plan_code: planCode,
    p_idempotency_key: idempotencyKey,
    ...(orgId != null && { p_org_id: orgId }),
    ...(privateRelationshipId != null && { p_private_relationship_id: privateRelationshipId }),
  });
  mustHold([answer], { payment_id: 'string', amount_minor: 'number', currency: 'string' });
  return answer.payment_id;
}

/** Has the phone with this number ask for approval. Whether the number is a right one, the backend says. */
export const initiateMobileMoneyPayment = (paymentId: string, typed: string) =>
  postServiceApi(`/payments/${paymentId}/initiate`, {
    phone: toDrcInternationalPhone(typed) ?? typed.replace(/\s/g, ''),
  });

export async function requestManualPayment(paymentId: string): Promise<string> {
  const answer = await callAppRpc('request_manual_payment', { p_payment: paymentId });
  mustHold([answer], { payment_code: 'string' });
  return answer.payment_code;
}

export async function readPaymentStatus(paymentId: string): Promise<string> {
  const { rest } = await readBackendClient();
  const { data } = await rest.from('payments').select('status').eq('id', paymentId).single().throwOnError();
  mustHold([data], { status: 'string' });
  return data.status;
}

interface PaymentOutcome {
  isOver: boolean;
  isError: boolean;
  message: Wording;
}

const waiting: PaymentOutcome = {
  isOver: false,
  isError: false,
  message: ['Paiement en attente de confirmation.', 'Payment awaiting confirmation.'],
};

const failed: PaymentOutcome = {
  isOver: true,
  isError: true,
  message: [
    "Le paiement n'a pas abouti. Aucun montant n'a été enregistré.",
    'The payment did not go through. No amount was recorded.',
  ],
};

const outcomes = new Map<string, PaymentOutcome>([
  [
    'succeeded',
    {
      isOver: true,
      isError: false,
      message: [
        'Paiement confirmé. Votre reçu est disponible.',
        'Payment confirmed. Your receipt is available.',
      ],
    },
  ],
  ['failed', failed],
  ['expired', failed],
  ['cancelled', failed],
]);

export const paymentStatusMessage = (status: string): PaymentOutcome => outcomes.get(status) ?? waiting;

type Sentences = { readonly [Code in RefusalCode]?: Wording };

const onlyThroughAgents: Wording = [
  "Le paiement mobile money en ligne n'est pas encore disponible. Vous pouvez payer auprès d'un agent Tuvela.",
  'Online mobile money payment is not available yet. You can pay through a Tuvela agent.',
];

const serviceSentences: Sentences = {
  PAYMENT_PROVIDER_NOT_CONFIGURED: onlyThroughAgents,
  BACKEND_NOT_CONFIGURED: onlyThroughAgents,
  INVALID_PHONE: [
    'Numéro invalide : utilisez le format international (+243…).',
    'Invalid number: use the international format (+243…).',
  ],
};

const backendSentences: Sentences = {
  MANUAL_PAYMENT_DISABLED: [
    "Le paiement auprès d'un agent n'est pas encore ouvert.",
    'Payment through an agent is not open yet.',
  ],
  PAYMENT_ALREADY_IN_PROGRESS: [
    'Un paiement est déjà en cours pour cet abonnement.',
    'A payment is already in progress for this subscription.',
  ],
  PLAN_NOT_ELIGIBLE: [
    'Cette offre ne correspond pas à votre compte.',
    'This plan does not match your account.',
  ],
};

/** Why a payment can't go on. Its code stands at the start of what the backend says. */
export const paymentErrorMessage: Explain = (failure) => {
  const code = failure instanceof BackendException ? failure.code : null;
  const message = queryFailureMessage(failure) ?? '';
  const known = code
    ? Object.entries(serviceSentences).find(([name]) => name === code)
    : Object.entries(backendSentences).find(([name]) => message.startsWith(name));
  return known?.[1] ?? failureSentence(failure);
};

/** What to do about it, where the payment can only go on elsewhere. */
export const paymentAdvice = (failure: unknown): Wording | null =>
  queryFailureMessage(failure)?.startsWith('PAYMENT_ALREADY_IN_PROGRESS' satisfies RefusalCode)
    ? [
        'Il a été commencé sur un autre téléphone : utilisez son code, ou réessayez dans deux jours, quand il aura expiré.',
        'It was begun on another phone: use its code, or try again in two days, once it has expired.',
      ]
    : null;
