import { vocabulary } from '../../../core/text/vocabulary';

/** What a member reads of her own membership. */
export const membershipStatuses = vocabulary(
  {
    PENDING_PATIENT_CONSENT: ['En attente de votre accord', 'Awaiting your approval', 'orange'],
    PENDING_ACTIVATION: [
      "En attente d'activation par l'assureur (première prime)",
      'Awaiting activation by the insurer (first premium)',
      'orange',
    ],
    ACTIVE: ['Active', 'Active', 'teal'],
    DECLINED: ['Refusée', 'Declined', 'red'],
  },
  ['Terminée ou suspendue', 'Ended or suspended'],
);

export const { label: claimStatusLabel } = vocabulary({
  submitted: ["En cours d'examen", 'Under review'],
  under_review: ["En cours d'examen", 'Under review'],
  approved: ['Accordée', 'Approved'],
  partially_approved: ['Accordée en partie', 'Partially approved'],
  rejected: ['Refusée', 'Rejected'],
  additional_information_required: ['Informations demandées', 'Information requested'],
  paid: ['Remboursée', 'Paid'],
});

/** Coverage by others, in the order in which its kinds are offered. */
export const { label: externalCoverageKindLabel, options: externalCoverageKinds } = vocabulary(
  {
    MUTUELLE: ['Mutuelle', 'Mutual'],
    ASSURANCE: ['Assurance', 'Insurance'],
    HOPITAL: ['Abonnement à un hôpital', 'Hospital subscription'],
    ASSOCIATION: 'Association',
    EMPLOYEUR: ['Employeur', 'Employer'],
    AUTRE: ['Autre', 'Other'],
  },
  'AUTRE',
);
