import type { PickLocalized } from '../../../core/text/language';

type Labels = Readonly<Record<string, readonly [french: string, english: string]>>;

const labelOf =
  (labels: Labels, otherwise: (pickLocalized: PickLocalized, code: string) => string) =>
  (pickLocalized: PickLocalized, code: string): string => {
    const label = Object.hasOwn(labels, code) ? labels[code] : undefined;
    return label ? pickLocalized(...label) : otherwise(pickLocalized, code);
  };

export const identityOverviewStatusLabel = labelOf(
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
  (pickLocalized) => pickLocalized('Non vérifiée', 'Not verified'),
);

export const identityDocumentTypeLabel = labelOf(
  {
    NATIONAL_ID_CARD: ["Carte nationale d'identité", 'National identity card'],
    VOTER_CARD: ["Carte d'électeur", 'Voter card'],
    PASSPORT: ['Passeport', 'Passport'],
    DRIVING_LICENCE: ['Permis de conduire', 'Driving licence'],
  },
  (pickLocalized) => pickLocalized('Autre pièce officielle', 'Other official document'),
);

export const identityDocumentStatusLabel = labelOf(
  {
    ACCEPTED: ['validée', 'accepted'],
    SUBMITTED: ['en vérification', 'under review'],
    REJECTED: ['refusée', 'rejected'],
    CORRECTIONS_REQUIRED: ['à corriger', 'corrections required'],
  },
  (_pickLocalized, code) => code,
);

export const accountRoleLabel = labelOf(
  {
    PATIENT: ['Patient', 'Patient'],
    GENERAL_DOCTOR: ['Médecin généraliste', 'General practitioner'],
    SPECIALIST: ['Médecin spécialiste', 'Specialist'],
    PRIVATE_DOCTOR: ['Médecin privé', 'Private doctor'],
    EMERGENCY_DOCTOR: ['Médecin urgentiste', 'Emergency doctor'],
    NURSE: ['Infirmier', 'Nurse'],
    MIDWIFE: ['Sage-femme', 'Midwife'],
    PARAMEDIC: ['Ambulancier', 'Paramedic'],
    PHARMACIST: ['Pharmacien', 'Pharmacist'],
  },
  (_pickLocalized, code) => code,
);

export const recoveryRequestStatusLabel = labelOf(
  {
    OPEN: ["Demande en cours d'examen", 'Request under review'],
    INFO_REQUESTED: ['Informations complémentaires demandées', 'More information requested'],
    APPROVED: ['Demande acceptée', 'Request accepted'],
    REJECTED: ['Demande refusée', 'Request declined'],
  },
  (pickLocalized) => pickLocalized('Demande annulée', 'Request cancelled'),
);
