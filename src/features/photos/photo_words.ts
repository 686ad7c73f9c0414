import IcOutlineBackHand from '~icons/ic/outline-back-hand';
import IcOutlineBubbleChart from '~icons/ic/outline-bubble-chart';
import IcOutlineFaceRetouchingNatural from '~icons/ic/outline-face-retouching-natural';
import IcOutlineFrontHand from '~icons/ic/outline-front-hand';
import IcOutlineHearing from '~icons/ic/outline-hearing';
import IcOutlineLocalFireDepartment from '~icons/ic/outline-local-fire-department';
import IcOutlinePhotoCamera from '~icons/ic/outline-photo-camera';
import IcOutlineRecordVoiceOver from '~icons/ic/outline-record-voice-over';
import IcOutlineRemoveRedEye from '~icons/ic/outline-remove-red-eye';
import IcOutlineSentimentSatisfiedAlt from '~icons/ic/outline-sentiment-satisfied-alt';
import IcRoundHealing from '~icons/ic/round-healing';
import type { PhotoCaseStatus } from '../../../contract/photos';
import type { PickLocalized } from '../../core/text/language';
import { vocabulary } from '../../core/text/vocabulary';
import { wordingText } from '../../core/text/wording';
import { bodyPartWording } from './body_parts';

export const photoCaseStatuses = vocabulary<PhotoCaseStatus>(
  {
    OPEN: ['En cours', 'Open', 'blue'],
    AWAITING_REVIEW: ["En attente de l'avis du médecin", "Awaiting the doctor's opinion", 'orange'],
    REVIEWED: ['Avis reçu', 'Opinion received', 'teal'],
    CLOSED: ['Clôturé', 'Closed', 'grey'],
  },
  ['Clôturé', 'Closed', 'blue'],
);

/** What the photos of a case show. */
export const photoAreas = vocabulary(
  {
    SKIN: ['Peau', 'Skin', 'grey', IcOutlineBackHand],
    WOUND: ['Plaie', 'Wound', 'grey', IcRoundHealing],
    BURN: ['Brûlure', 'Burn', 'grey', IcOutlineLocalFireDepartment],
    SWELLING: ['Gonflement / bosse', 'Swelling / lump', 'grey', IcOutlineBubbleChart],
    NAIL: ['Ongles', 'Nails', 'grey', IcOutlineFrontHand],
    SCALP: ['Cheveux / cuir chevelu', 'Hair / scalp', 'grey', IcOutlineFaceRetouchingNatural],
    EYE: ['Œil', 'Eye', 'grey', IcOutlineRemoveRedEye],
    EAR: ['Oreille', 'Ear', 'grey', IcOutlineHearing],
    MOUTH: ['Bouche / dents', 'Mouth / teeth', 'grey', IcOutlineSentimentSatisfiedAlt],
    THROAT: ['Gorge', 'Throat', 'grey', IcOutlineRecordVoiceOver],
    OTHER: ['Autre', 'Other', 'grey', IcOutlinePhotoCamera],
  },
  'OTHER',
);

/** "Plaie — Genou droit". */
export const placeText = (pickLocalized: PickLocalized, area: string, bodySite: string | null): string =>
  [
    photoAreas.label(pickLocalized, area),
    bodySite && wordingText(pickLocalized, bodyPartWording(area, bodySite)),
  ]
    .filter(Boolean)
    .join(' — ');

export function photoCountText(pickLocalized: PickLocalized, count: number): string {
  if (count === 0) return pickLocalized('aucune photo', 'no photo');
  return count === 1 ? '1 photo' : `${count} photos`;
}
