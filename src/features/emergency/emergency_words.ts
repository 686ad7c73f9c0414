import IcRoundAir from '~icons/ic/round-air';
import IcRoundChildCare from '~icons/ic/round-child-care';
import IcRoundMoreHoriz from '~icons/ic/round-more-horiz';
import IcRoundPersonalInjury from '~icons/ic/round-personal-injury';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import IcRoundSick from '~icons/ic/round-sick';
import type { EmergencyCategory, EmergencyStatus } from '../../../contract/emergency';
import { refusalSentences } from '../../core/errors/refusal';
import { vocabulary } from '../../core/text/vocabulary';
import type { Wording } from '../../core/text/wording';
import type { EmergencyEventStatus } from './emergency_service';

export const emergencyCategories = vocabulary<EmergencyCategory>(
  {
    BREATHING: ['Respiration', 'Breathing', 'red', IcRoundAir],
    MEDICAL: ['Malaise / maladie', 'Illness', 'red', IcRoundSick],
    TRAUMA: ['Accident / blessure', 'Accident / injury', 'red', IcRoundPersonalInjury],
    OBSTETRIC: ['Grossesse / accouchement', 'Pregnancy / birth', 'red', IcRoundPregnantWoman],
    PEDIATRIC: ['Enfant', 'Child', 'red', IcRoundChildCare],
    OTHER: ['Autre', 'Other', 'red', IcRoundMoreHoriz],
  },
  'MEDICAL',
);

/** How far the help has got, for those who give it. */
export const emergencyStatuses = vocabulary<EmergencyStatus>(
  {
    OPEN: ['Sans répondant', 'No responder yet'],
    ACCEPTED: ['Prise en charge', 'Taken'],
    EN_ROUTE: ['En route', 'On the way'],
    ON_SITE: ['Sur place', 'On site'],
    HANDED_OVER: ['Remise à une structure', 'Handed over'],
    CANCELLED: ['Annulée', 'Cancelled'],
    CLOSED: ['Terminée', 'Closed'],
  },
  'CLOSED',
);

const statusSentences: Record<Exclude<EmergencyStatus, 'OPEN'>, Wording> = {
  ACCEPTED: [
    'Un professionnel a pris en charge votre urgence. Vous pouvez lui écrire dans Tuvela Connect.',
    'A professional has taken charge of your emergency. You can message them in Tuvela Connect.',
  ],
  EN_ROUTE: ['Le professionnel est en route.', 'The professional is on the way.'],
  ON_SITE: ['Le professionnel est sur place.', 'The professional is on site.'],
  HANDED_OVER: [
    'Vous avez été confié(e) à une structure de soins.',
    'You have been handed over to a health facility.',
  ],
  CANCELLED: ['Urgence annulée.', 'Emergency cancelled.'],
  CLOSED: ['Urgence terminée.', 'Emergency closed.'],
};

export const closedAdvice: Wording = [
  "Si personne n'est auprès de vous, lancez une nouvelle alerte.",
  'If nobody is with you, raise a new alert.',
];

/** Of an alert that was taken back after its answer was lost. */
export const notYetCancelled: Wording = [
  "Quelqu'un peut encore venir : cette alerte sera annulée dès que le réseau répond.",
  'Somebody may still come: this alert will be cancelled as soon as the network answers.',
];

/** For whoever has waited for long, and perhaps in vain. */
export const lateAdvice: Wording = [
  "Personne n'arrive et personne ne répond ? Appelez les secours, puis annulez cette urgence et lancez une nouvelle alerte.",
  'Nobody comes and nobody answers? Call emergency services, then cancel this emergency and raise a new alert.',
];

export const whichFacility: Wording = [
  'Le nom de la structure : lisez votre conversation avec le professionnel, ou demandez-lui.',
  'The name of the facility: read your conversation with the professional, or ask them.',
];

/** What is told to whoever has called for help for somebody else. */
const otherHandedOver: Wording = [
  'La personne a été confiée à une structure de soins.',
  'The person has been handed over to a health facility.',
];

/** What the person is told; `event` is missing until it has been read for the first time. */
export function emergencyStatusText(
  respondersNotified: number,
  event?: EmergencyEventStatus,
  isForSelf = true,
): Wording {
  if (event?.status === 'HANDED_OVER' && !isForSelf) return otherHandedOver;
  if (event && event.status !== 'OPEN') return statusSentences[event.status] ?? statusSentences.CLOSED;
  if (event?.zonesExhausted) {
    return [
      "Aucun répondant inscrit n'est disponible. Appelez les secours ou rendez-vous dans la structure de soins la plus proche.",
      'No registered responder is available. Call emergency services or go to the nearest health facility.',
    ];
  }
  // A wider search hasn't found anybody yet either, as far as anybody can tell from here.
  if (respondersNotified <= 0) {
    return [
      "Aucun répondant inscrit n'est disponible tout près pour l'instant : la zone de recherche s'élargit. Appelez aussi les secours.",
      'No registered responder is available nearby right now: the search area is widening. Also call emergency services.',
    ];
  }
  return [
    'Des professionnels proches ont été alertés. Restez joignable.',
    'Nearby professionals have been alerted. Stay reachable.',
  ];
}

export const explainEmergency = refusalSentences({
  NOT_ALLOWED: [
    'Cette urgence a changé entre-temps : elle est annulée, terminée ou déjà plus avancée.',
    'This emergency has changed meanwhile: it is cancelled, closed or further on.',
  ],
});
