import type { SubmissionRow } from '../../../contract/applications';
import { userErrorMessage } from '../../core/errors/app_error';
import type { PickLocalized } from '../../core/text/language';
import { type Wording, wordingText } from '../../core/text/wording';
import { dossierFieldLabel } from '../facility/facility_vocabulary';

const identityMissing: Wording = [
  "Joignez d'abord votre pièce d'identité.",
  'First attach your identity document.',
];

const refusals = new Map<unknown, Wording>([
  [
    'DOCUMENTS_MISSING',
    [
      "Déposez d'abord toutes les pièces demandées ci-dessus.",
      'First upload all the documents requested above.',
    ],
  ],
  ['IDENTITY_NOT_VERIFIED', identityMissing],
  ['IDENTITY_DOCUMENT_REQUIRED', identityMissing],
  [
    'SIGNATURE_REQUIRED',
    ['La déclaration doit être signée par le gérant.', 'The declaration must be signed by the manager.'],
  ],
  ['APPLICATION_NOT_STARTED', ["Enregistrez d'abord votre dossier.", 'Save your file first.']],
]);

/** Which fields the backend still needs. */
export const missingFieldsMessage = (pickLocalized: PickLocalized, missing: readonly string[]): string =>
  pickLocalized('À compléter : ', 'To complete: ') +
  missing.map((key) => dossierFieldLabel(pickLocalized, key)).join(', ');

/** Why an application wasn't taken in for verification. */
export function applicationSubmitMessage(
  pickLocalized: PickLocalized,
  { reason, missing }: Partial<SubmissionRow>,
): string {
  if (reason === 'FIELDS_MISSING') return missingFieldsMessage(pickLocalized, missing ?? []);
  const refusal = refusals.get(reason);
  if (refusal) return wordingText(pickLocalized, refusal);
  return pickLocalized(userErrorMessage('fr', 'generic'), userErrorMessage('en', 'generic'));
}
