import type {
  AccessRestriction,
  LegalBasis,
  PrivacyRequestKind,
  PrivacyScope,
} from '../../../contract/privacy';
import type { PrivacyDecision } from '../../../contract/record_access';
import type { PickLocalized } from '../../core/text/language';
import { vocabulary } from '../../core/text/vocabulary';
import { accessActionLabel } from '../teleconsultation/sharing/access_log';

export const { label: privacyScopeLabel } = vocabulary<PrivacyScope>({
  SUMMARY: ['Résumé', 'Summary'],
  MEDICAL_RECORDS: ['Dossier médical', 'Medical record'],
  PRESCRIPTIONS: ['Ordonnances', 'Prescriptions'],
  MEASUREMENTS: ['Mesures', 'Measurements'],
  LAB_RESULTS: ["Résultats d'analyses", 'Lab results'],
  MEDICATION_ADHERENCE: ['Suivi des traitements', 'Treatment follow-up'],
  DERMATOLOGY_IMAGES: ['Photos médicales', 'Medical photos'],
  EMERGENCY_DATA: ["Données d'urgence", 'Emergency data'],
  INSURANCE_DATA: ['Assurance', 'Insurance'],
  GEOLOCATION: ['Position', 'Location'],
  AI_ANALYSIS: ["Analyse par l'IA", 'AI analysis'],
});

const legalBases = vocabulary<LegalBasis>({
  CONSENT: ['Votre consentement', 'Your consent'],
  CARE_RELATIONSHIP: ['Relation de soins choisie', 'Chosen care relationship'],
  MEDICAL_RECORD_KEEPING: ['Tenue du dossier médical', 'Medical record keeping'],
  VITAL_INTEREST: ['Urgence vitale', 'Vital interest'],
  SECURITY_TRACEABILITY: ['Sécurité et traçabilité', 'Security and traceability'],
  CONTRACT: ['Abonnement et paiements', 'Subscription and payments'],
});

export const legalBasisLabel = (pickLocalized: PickLocalized, code: string | null): string =>
  code == null ? '—' : legalBases.label(pickLocalized, code);

export const sharedItemLabel = (pickLocalized: PickLocalized, itemType: string): string =>
  itemType === 'TRANSCRIPT'
    ? pickLocalized('Transcription', 'Transcript')
    : pickLocalized('Rapport du médecin', "Doctor's report");

/** In the order in which they are offered. */
export const privacyRequestKinds = vocabulary<PrivacyRequestKind>(
  {
    ACCESS_COPY: ['Recevoir une copie de mes données', 'Get a copy of my data'],
    RECTIFY: ['Corriger une information', 'Correct information'],
    WITHDRAW_CONSENT: ['Retirer une autorisation', 'Withdraw an authorisation'],
    OBJECT: ["M'opposer à un traitement", 'Object to a use'],
    DELETE_DATA: ['Supprimer des données', 'Delete data'],
    OTHER: ['Autre demande', 'Other request'],
  },
  'OTHER',
);

export const privacyRequestKindLabel = privacyRequestKinds.label;

export const { label: privacyRequestStatusLabel } = vocabulary(
  {
    SUBMITTED: ['reçue', 'received'],
    IN_REVIEW: ['en cours de traitement', 'being handled'],
    COMPLETED: ['faite', 'done'],
    PARTIALLY_COMPLETED: ['faite en partie', 'partly done'],
    REJECTED: ['refusée', 'refused'],
  },
  ['annulée', 'cancelled'],
);

const decisions = vocabulary<PrivacyDecision>({
  PRIVACY_CONSENT_GRANTED: ['Autorisation donnée', 'Authorisation given'],
  PRIVACY_CONSENT_REVOKED: ['Autorisation retirée', 'Authorisation withdrawn'],
  PRIVACY_CONSENT_EXPIRED: ['Autorisation arrivée à échéance', 'Authorisation expired'],
  PRIVACY_CONSENT_SHORTENED: ['Durée raccourcie', 'Duration shortened'],
  PRIVACY_PROFESSIONAL_ACCESS_ENDED: ["Accès d'un professionnel retiré", "Professional's access ended"],
  PRIVACY_AI_ENABLED: ['Assistant IA activé', 'AI assistant turned on'],
  PRIVACY_AI_DISABLED: ['Assistant IA désactivé', 'AI assistant turned off'],
  PRIVACY_DEVICE_PAIRED: ['Appareil de mesure ajouté', 'Measurement device added'],
  PRIVACY_DEVICE_REVOKED: ['Appareil de mesure retiré', 'Measurement device removed'],
  PRIVACY_REQUEST_SUBMITTED: ['Demande envoyée', 'Request sent'],
});

export function privacyActionLabel(pickLocalized: PickLocalized, action: string): string {
  if (decisions.has(action)) return decisions.label(pickLocalized, action);
  if (action.startsWith('PRIVACY_REQUEST_')) return pickLocalized('Demande traitée', 'Request handled');
  // Shares and transcriptions stand in the log of looks too.
  return accessActionLabel(pickLocalized, action);
}

export const { label: accessRestrictionLabel } = vocabulary<AccessRestriction>({
  TRANSCRIPTS_OWN_CONSULTATIONS_ONLY: [
    'Transcriptions : uniquement celles de mes propres consultations, en lecture seule.',
    'Transcripts: only those of my own consultations, read-only.',
  ],
  EVERY_ACCESS_LOGGED_AND_VISIBLE_TO_PATIENT: [
    'Chaque accès est tracé et visible du patient.',
    'Every access is logged and visible to the patient.',
  ],
  PATIENT_CAN_WITHDRAW_AT_ANY_TIME: [
    'Le patient peut retirer son autorisation à tout moment.',
    'The patient can withdraw authorisation at any time.',
  ],
  MINOR_PATIENT: [
    'Patient mineur : règles renforcées (partages limités, représentants prévenus).',
    'Minor patient: stricter rules (limited sharing, representatives informed).',
  ],
  NO_ACTIVE_CONSENT: [
    "Aucune autorisation en cours : l'accès est refusé.",
    'No current authorisation: access is refused.',
  ],
});

export const logPromise = [
  'Chaque accord, retrait ou demande est inscrit dans un journal que personne ne peut modifier, pas même les administrateurs.',
  'Every consent, withdrawal or request is written to a log nobody can change, not even administrators.',
] as const;
