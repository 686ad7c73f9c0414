import type { RefusalCode } from '../../../contract/refusal_code';
import type { Language } from '../text/language';
import { queryFailureMessage, textOfFailure, toAppError } from './app_error';
import { BackendException } from './backend_exception';

const sentences: { readonly [Code in RefusalCode]?: Readonly<Record<Language, string>> } = {
  CONSENT_VERSION_OUTDATED: {
    fr: "Le texte d'information a changé : rouvrez l'écran pour lire la nouvelle version.",
    en: 'The information text has changed: reopen the screen to read the new version.',
  },
  ALREADY_DECIDED: {
    fr: 'Votre décision est déjà enregistrée pour cette consultation.',
    en: 'Your decision is already recorded for this consultation.',
  },
  MINOR_INFORMATION_REQUIRED: {
    fr: "Confirmez d'abord que l'enfant a été informé.",
    en: 'First confirm that the child has been informed.',
  },
  MINOR_OPINION_REQUIRED: { fr: "Indiquez l'avis de l'enfant.", en: "Please record the child's opinion." },
  TRANSCRIPTION_NOT_CONSENTED: {
    fr: "La transcription n'a pas l'accord des deux personnes : la consultation continue sans transcription.",
    en: "The transcript does not have both people's agreement: the consultation continues without it.",
  },
  STT_PROVIDER_NOT_CONFIGURED: {
    fr: "Le moteur de transcription n'est pas encore branché. La consultation continue normalement.",
    en: 'The transcription engine is not connected yet. The consultation continues normally.',
  },
  BACKEND_NOT_CONFIGURED: {
    fr: "Le moteur de transcription n'est pas encore branché. La consultation continue normalement.",
    en: 'The transcription engine is not connected yet. The consultation continues normally.',
  },
  AI_NOT_ENABLED: {
    fr: "L'assistance par l'IA n'est pas activée pour le moment.",
    en: 'AI assistance is not enabled at the moment.',
  },
  NOTHING_TO_DRAFT: {
    fr: 'Pas de texte de travail : rien à proposer.',
    en: 'No working text: nothing to propose.',
  },
  REPORT_EMPTY: {
    fr: 'Remplissez au moins le motif, le diagnostic ou les conseils avant de signer.',
    en: 'Fill in at least the reason, diagnosis or advice before signing.',
  },
  REPORT_SIGNED: {
    fr: 'Ce rapport est déjà signé : il ne peut plus être modifié.',
    en: 'This report is already signed: it can no longer be changed.',
  },
  SHARE_DURATION_INVALID: { fr: 'Durée de partage non autorisée.', en: 'Sharing duration not allowed.' },
  GRANTEE_NOT_ALLOWED: {
    fr: "Le partage n'est possible qu'avec un professionnel de santé vérifié.",
    en: 'Sharing is only possible with a verified health professional.',
  },
  CROSS_PATIENT_FORBIDDEN: {
    fr: "Refusé : cet élément appartient au dossier d'un autre patient. La tentative a été enregistrée.",
    en: "Refused: this item belongs to another patient's record. The attempt has been recorded.",
  },
  TRANSCRIPT_SEALED: { fr: 'La transcription est scellée.', en: 'The transcript is sealed.' },
  SYMPTOMS_REQUIRED: { fr: 'Indiquez des symptômes pour la recherche.', en: 'Enter symptoms to search.' },
  OUTSIDE_APPOINTMENT_WINDOW: {
    fr: "La consultation ne peut commencer qu'autour de l'heure prévue.",
    en: 'The consultation can only start around the scheduled time.',
  },
  SUMMARY_REQUIRED: {
    fr: 'Un compte rendu court est obligatoire pour terminer.',
    en: 'A short summary is required to finish.',
  },
};

const codePattern = /[A-Z][A-Z0-9_]{3,}/;

/** The message of a failure around consents, transcripts, reports, sharing and the care team. */
export function consultationErrorMessage(language: Language, failure: unknown): string {
  const text =
    failure instanceof BackendException
      ? failure.code
      : (queryFailureMessage(failure) ?? textOfFailure(failure));
  const code = codePattern.exec(text)?.[0] ?? '';
  return sentences[code as RefusalCode]?.[language] ?? toAppError(failure).messageIn(language);
}
