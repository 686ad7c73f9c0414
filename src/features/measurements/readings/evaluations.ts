import IcRoundCheck from '~icons/ic/round-check';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import IcRoundReplay from '~icons/ic/round-replay';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

/** What a reading that was kept says to whoever has taken it. */
export const savedReading = vocabulary(
  {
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
    ISOLATED_BREACH_REMEASURE: [
      'Mesure enregistrée. Reprenez-la au repos dans quelques minutes.',
      'Reading saved. Please measure again at rest in a few minutes.',
      'orange',
      IcRoundReplay,
    ],
  },
  ['Mesure enregistrée.', 'Reading saved.', 'teal', IcRoundCheck],
);

export const waitsForNetwork: Wording = [
  "Pas de connexion : la mesure est gardée en sécurité sur votre téléphone et sera envoyée automatiquement. Elle n'est pas encore transmise.",
  'No connection: the reading is kept securely on your phone and will be sent automatically. It has not been sent yet.',
];
