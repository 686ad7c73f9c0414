import { userErrorWording } from './app_error_sentences';
import { refusalSentences } from './refusal';

/** What a failure around consents, transcripts, reports, sharing and the care team says. */
export const consultationErrorMessage = refusalSentences({
  // Its code holds the next one.
  CROSS_PATIENT_FORBIDDEN: [
    "Refusé : cet élément appartient au dossier d'un autre patient. La tentative a été enregistrée.",
    "Refused: this item belongs to another patient's record. The attempt has been recorded.",
  ],
  FORBIDDEN: userErrorWording('forbidden'),
  CONSENT_VERSION_OUTDATED: [
    "Le texte d'information a changé : rouvrez l'écran pour lire la nouvelle version.",
    'The information text has changed: reopen the screen to read the new version.',
  ],
  ALREADY_DECIDED: [
    'Votre décision est déjà enregistrée pour cette consultation.',
    'Your decision is already recorded for this consultation.',
  ],
  MINOR_INFORMATION_REQUIRED: [
    "Confirmez d'abord que l'enfant a été informé.",
    'First confirm that the child has been informed.',
  ],
  MINOR_OPINION_REQUIRED: ["Indiquez l'avis de l'enfant.", "Please record the child's opinion."],
  TRANSCRIPTION_NOT_CONSENTED: [
    "La transcription n'a pas l'accord des deux personnes : la consultation continue sans transcription.",
    "The transcript does not have both people's agreement: the consultation continues without it.",
  ],
  STT_PROVIDER_NOT_CONFIGURED: [
    "Le moteur de transcription n'est pas encore branché. La consultation continue normalement.",
    'The transcription engine is not connected yet. The consultation continues normally.',
  ],
  BACKEND_NOT_CONFIGURED: [
    "Le moteur de transcription n'est pas encore branché. La consultation continue normalement.",
    'The transcription engine is not connected yet. The consultation continues normally.',
  ],
  AI_NOT_ENABLED: [
    "L'assistance par l'IA n'est pas activée pour le moment.",
    'AI assistance is not enabled at the moment.',
  ],
  NOTHING_TO_DRAFT: ['Pas de texte de travail : rien à proposer.', 'No working text: nothing to propose.'],
  REPORT_EMPTY: [
    'Remplissez au moins le motif, le diagnostic ou les conseils avant de signer.',
    'Fill in at least the reason, diagnosis or advice before signing.',
  ],
  REPORT_SIGNED: [
    'Ce rapport est déjà signé : il ne peut plus être modifié.',
    'This report is already signed: it can no longer be changed.',
  ],
  SHARE_DURATION_INVALID: ['Durée de partage non autorisée.', 'Sharing duration not allowed.'],
  GRANTEE_NOT_ALLOWED: [
    "Le partage n'est possible qu'avec un professionnel de santé vérifié.",
    'Sharing is only possible with a verified health professional.',
  ],
  TRANSCRIPT_SEALED: ['La transcription est scellée.', 'The transcript is sealed.'],
  SYMPTOMS_REQUIRED: ['Indiquez des symptômes pour la recherche.', 'Enter symptoms to search.'],
  OUTSIDE_APPOINTMENT_WINDOW: [
    "La consultation ne peut commencer qu'autour de l'heure prévue.",
    'The consultation can only start around the scheduled time.',
  ],
  SUMMARY_REQUIRED: [
    'Un compte rendu court est obligatoire pour terminer.',
    'A short summary is required to finish.',
  ],
});
