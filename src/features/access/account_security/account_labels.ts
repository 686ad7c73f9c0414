import { vocabulary } from '../../../core/text/vocabulary';

export const identityOverviewStatusLabel = vocabulary(
  {
    VERIFIED: ['Identité vérifiée', 'Identity verified'],
    VERIFICATION_IN_PROGRESS: ['Vérification en cours', 'Verification in progress'],
    POTENTIAL_MATCH: ['Correspondance possible avec un autre compte', 'Possible match with another account'],
    MANUAL_REVIEW: ['Vérification manuelle en cours', 'Manual review in progress'],
    CONFIRMED_DUPLICATE: [
      'Identité déjà enregistrée (compte rattaché)',
      'Identity already registered (account linked)',
    ],
  },
  ['Non vérifiée', 'Not verified'],
).label;

export const identityDocumentTypeLabel = vocabulary(
  {
    NATIONAL_ID_CARD: ["Carte nationale d'identité", 'National identity card'],
    VOTER_CARD: ["Carte d'électeur", 'Voter card'],
    PASSPORT: ['Passeport', 'Passport'],
    DRIVING_LICENCE: ['Permis de conduire', 'Driving licence'],
  },
  ['Autre pièce officielle', 'Other official document'],
).label;

export const identityDocumentStatusLabel = vocabulary({
  ACCEPTED: ['validée', 'accepted'],
  SUBMITTED: ['en vérification', 'under review'],
  REJECTED: ['refusée', 'rejected'],
  CORRECTIONS_REQUIRED: ['à corriger', 'corrections required'],
}).label;

export const accountRoleLabel = vocabulary({
  PATIENT: ['Patient', 'Patient'],
  GENERAL_DOCTOR: ['Médecin généraliste', 'General practitioner'],
  SPECIALIST: ['Médecin spécialiste', 'Specialist'],
  PRIVATE_DOCTOR: ['Médecin privé', 'Private doctor'],
  EMERGENCY_DOCTOR: ['Médecin urgentiste', 'Emergency doctor'],
  NURSE: ['Infirmier', 'Nurse'],
  MIDWIFE: ['Sage-femme', 'Midwife'],
  PARAMEDIC: ['Ambulancier', 'Paramedic'],
  PHARMACIST: ['Pharmacien', 'Pharmacist'],
}).label;

export const recoveryRequestStatusLabel = vocabulary(
  {
    OPEN: ["Demande en cours d'examen", 'Request under review'],
    INFO_REQUESTED: ['Informations complémentaires demandées', 'More information requested'],
    APPROVED: ['Demande acceptée', 'Request accepted'],
    REJECTED: ['Demande refusée', 'Request declined'],
  },
  ['Demande annulée', 'Request cancelled'],
).label;
