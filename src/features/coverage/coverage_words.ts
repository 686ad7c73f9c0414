import type { EnrolmentStage } from '../../../contract/coverage/memberships';
import type { PremiumPeriod, ServiceCategory } from '../../../contract/coverage/plans';
import { vocabulary } from '../../core/text/vocabulary';

/** What a plan says that it pays for. */
export const { label: planCoverageCategoryLabel } = vocabulary<ServiceCategory>(
  {
    CONSULTATION: 'Consultations',
    TELECONSULTATION: ['Téléconsultations', 'Teleconsultations'],
    PHARMACY: ['Médicaments (pharmacie)', 'Medicines (pharmacy)'],
    LAB: ['Laboratoire', 'Laboratory'],
    IMAGING: ['Imagerie', 'Imaging'],
    HOSPITALIZATION: ['Hospitalisation', 'Hospitalisation'],
    EMERGENCY: ['Urgences', 'Emergency'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

/** What one care was. */
export const {
  label: serviceCategoryLabel,
  options: serviceCategoryOptions,
  has: isServiceCategory,
} = vocabulary<ServiceCategory>(
  {
    CONSULTATION: 'Consultation',
    TELECONSULTATION: ['Téléconsultation', 'Teleconsultation'],
    PHARMACY: ['Pharmacie', 'Pharmacy'],
    LAB: ['Analyses', 'Lab tests'],
    IMAGING: ['Imagerie', 'Imaging'],
    HOSPITALIZATION: ['Hospitalisation', 'Hospitalisation'],
    EMERGENCY: ['Urgences', 'Emergency'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

/** What an insurer without an application reads. */
export const whereMembersComeFrom = [
  "Les demandes apparaissent ici dès qu'une personne souscrit à une de vos offres.",
  'Requests appear here once somebody subscribes to one of your plans.',
] as const;

/** Stands behind a premium. */
export const { label: premiumPeriodSuffix, options: premiumPeriods } = vocabulary<PremiumPeriod>(
  {
    MONTHLY: ['/ mois', '/ month'],
    QUARTERLY: ['/ trimestre', '/ quarter'],
    YEARLY: ['/ an', '/ year'],
  },
  'MONTHLY',
);

/** How far an organisation has got with an application. */
export const { label: enrolmentStageLabel } = vocabulary<EnrolmentStage>({
  NEW: ['Nouvelle demande', 'New'],
  IN_REVIEW: ["En cours d'examen", 'Under review'],
  DOCUMENTS_REQUESTED: ['Pièces demandées', 'Documents requested'],
  ACCEPTED: ['Acceptée', 'Accepted'],
  REFUSED: ['Refusée', 'Refused'],
  AWAITING_PAYMENT: ['En attente de paiement', 'Awaiting payment'],
  ACTIVE: ['Active', 'Active'],
  SUSPENDED: ['Suspendue', 'Suspended'],
  EXPIRED: ['Expirée', 'Expired'],
  TO_RENEW: ['À renouveler', 'To renew'],
});
