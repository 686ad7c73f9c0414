import IcRoundCheck from '~icons/ic/round-check';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import IcRoundReplay from '~icons/ic/round-replay';
import type { MeasurementEvaluation } from '../../../../contract/measurements/readings';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

/** What a reading means: as the backend says it, or as this phone knows it by itself. */
export type Evaluation = MeasurementEvaluation | 'FEVER_IN_TREATMENT' | 'SEEN_TODAY' | 'SEEN_SOON';

/** What a reading that was kept says to whoever has taken it. */
export const savedReading = vocabulary(
  {
    FEVER_IN_TREATMENT: [
      "Fièvre pendant un traitement contre le cancer : c'est une urgence. Allez à l'hôpital maintenant, de jour comme de nuit.",
      'Fever during cancer treatment: this is an emergency. Go to the hospital now, day or night.',
      'red',
      IcRoundPriorityHigh,
    ],
    URGENT_VALUE: [
      "Mesures préoccupantes : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
      'Concerning readings: contact a professional now or use the emergency button.',
      'red',
      IcRoundPriorityHigh,
    ],
    ALERT_RAISED: [
      'Mesure enregistrée. Elle sort de la plage fixée par votre médecin : votre équipe de soins est prévenue.',
      'Reading saved. It is outside the range set by your doctor: your care team has been informed.',
      'red',
      IcRoundPriorityHigh,
    ],
    SEEN_TODAY: [
      "Mesure enregistrée. Cette valeur est inquiétante : allez voir un professionnel de santé aujourd'hui.",
      'Reading saved. This value is worrying: see a health worker today.',
      'red',
      IcRoundPriorityHigh,
    ],
    SEEN_SOON: [
      'Mesure enregistrée. Elle sort de la plage habituelle : parlez-en bientôt à un professionnel de santé.',
      'Reading saved. It is outside the usual range: tell a health worker about it soon.',
      'orange',
      IcRoundPriorityHigh,
    ],
    ISOLATED_BREACH_REMEASURE: [
      'Mesure enregistrée. Reprenez-la au repos dans quelques minutes.',
      'Reading saved. Please measure again at rest in a few minutes.',
      'orange',
      IcRoundReplay,
    ],
  },
  ['Mesure enregistrée.', 'Reading saved.', 'teal', IcRoundCheck],
);

/** Whether somebody has to come, or she has to go, at once. */
export const isEmergency = (evaluation: string | null): boolean =>
  evaluation === 'URGENT_VALUE' || evaluation === 'FEVER_IN_TREATMENT';

/** What is added where this phone can't know whether she is. */
export const ifPregnant = {
  URGENT_VALUE: [
    "Si vous êtes enceinte, ou si vous avez accouché il y a moins de six semaines, cette valeur est dangereuse : allez à l'hôpital maintenant.",
    'If you are pregnant, or gave birth less than six weeks ago, this value is dangerous: go to the hospital now.',
  ],
  SEEN_TODAY: [
    "Si vous êtes enceinte, ou si vous avez accouché il y a moins de six semaines, allez voir un professionnel de santé aujourd'hui.",
    'If you are pregnant, or gave birth less than six weeks ago, see a health worker today.',
  ],
} as const satisfies Record<string, Wording>;

/** Where this phone alone sees the danger. */
export const nobodyTold: Wording = [
  "Aucun médecin n'est prévenu de cette valeur : appelez-en un.",
  'No doctor has been told of this value: call one.',
];

export const waitsForNetwork: Wording = [
  "Pas de connexion : la mesure est gardée en sécurité sur votre téléphone et sera envoyée automatiquement. Elle n'est pas encore transmise.",
  'No connection: the reading is kept securely on your phone and will be sent automatically. It has not been sent yet.',
];
