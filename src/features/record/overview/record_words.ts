import { vocabulary } from '../../../core/text/vocabulary';

export const allergyCategories = vocabulary(
  {
    MEDICATION: ['Médicament', 'Medicine'],
    FOOD: ['Aliment', 'Food'],
    ENVIRONMENT: ['Environnement (pollen, poussière…)', 'Environment (pollen, dust…)'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

export const historyCategories = vocabulary(
  {
    CHRONIC_CONDITION: ['Maladies et affections', 'Conditions'],
    SURGICAL: ['Chirurgical (opérations)', 'Surgical (operations)'],
    FAMILY: ['Familial', 'Family'],
    OBSTETRIC: ['Grossesses et accouchements', 'Pregnancies and births'],
    SOCIAL: ['Mode de vie', 'Lifestyle'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

/** Any other state is shown as the insurer calls it. */
export const coverStatuses = vocabulary({
  ACTIVE: ['Couverture active', 'Active cover', 'teal'],
  PENDING_PATIENT_CONSENT: ['En attente de votre accord', 'Awaiting your consent', 'orange'],
  PENDING_ACTIVATION: [
    "En attente d'activation par l'assureur (première prime)",
    'Awaiting activation by the insurer (first premium)',
    'orange',
  ],
  SUSPENDED: ['Suspendue', 'Suspended', 'orange'],
});
