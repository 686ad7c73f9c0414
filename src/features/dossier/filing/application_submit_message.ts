import { type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { refusalSentences } from '../../../core/errors/refusal';
import type { PickLocalized } from '../../../core/text/language';
import { type Wording, wordingText } from '../../../core/text/wording';
import { dossierFieldLabel } from '../vocabulary/facility_vocabulary';

const identityMissing: Wording = [
  "Joignez d'abord votre pièce d'identité.",
  'First attach your identity document.',
];

const reasons = refusalSentences({
  DOCUMENTS_MISSING: [
    "Déposez d'abord toutes les pièces demandées ci-dessus.",
    'First upload all the documents requested above.',
  ],
  IDENTITY_NOT_VERIFIED: identityMissing,
  IDENTITY_DOCUMENT_REQUIRED: identityMissing,
  SIGNATURE_REQUIRED: [
    'La déclaration doit être signée par le gérant.',
    'The declaration must be signed by the manager.',
  ],
  APPLICATION_NOT_STARTED: ["Enregistrez d'abord votre dossier.", 'Save your file first.'],
});

/** Why an application wasn't taken in for verification, by the backend's answer. */
export function applicationSubmitMessage(pickLocalized: PickLocalized, answer: unknown): string {
  const { reason, missing }: JsonMap = jsonMapOrEmpty(answer);
  if (reason !== 'FIELDS_MISSING') return wordingText(pickLocalized, reasons(reason));
  const labels = (Array.isArray(missing) ? missing : []).map((name) =>
    dossierFieldLabel(pickLocalized, String(name)),
  );
  return pickLocalized('À compléter : ', 'To complete: ') + labels.join(', ');
}
