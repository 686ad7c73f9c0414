import { expect, test } from 'vitest';
import { BackendException } from '../../core/errors/backend_exception';
import { frenchText } from '../../core/text/wording';
import { paymentErrorMessage } from './plan_payment';
import { expiryWarning } from './subscription_words';

test.each([
  [-1, null],
  [20, "Expire aujourd'hui"],
  [30, 'Expire demain'],
  [7 * 24 + 1, 'Expire dans 7 jours'],
  [8 * 24, null],
])('what has been paid for another %i hours warns of its end', (hours, sentence) => {
  const now = new Date('2027-01-31T22:00:00Z');
  const end = new Date(now.getTime() + hours * 3_600_000);
  const warning = expiryWarning(end.toISOString(), now);
  expect(warning && frenchText(warning)).toBe(sentence);
});

test.each([
  [{ message: 'PLAN_NOT_ELIGIBLE: DOCTOR_USD', code: 'P0001' }, /^Cette offre ne correspond pas/],
  [{ message: 'Refused: PLAN_NOT_ELIGIBLE', code: 'P0001' }, /^Cet abonnement ne correspond pas/],
  [new BackendException(400, 'INVALID_PHONE'), /^Numéro invalide/],
  [new BackendException(503, 'BACKEND_NOT_CONFIGURED'), /^Le paiement mobile money en ligne/],
  [new BackendException(409, 'PLAN_NOT_ELIGIBLE'), /^Cette opération/],
])('a refused payment says why: %o', (failure, sentence) => {
  expect(frenchText(paymentErrorMessage(failure))).toMatch(sentence);
});
