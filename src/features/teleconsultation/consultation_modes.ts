import type { ConsultationMode } from '../../../contract/appointments';
import { vocabulary } from '../../core/text/vocabulary';

/** How a doctor and a patient meet. */
export const consultationModeWords = vocabulary<ConsultationMode>(
  { VIDEO: ['Vidéo', 'Video'], AUDIO: 'Audio', IN_PERSON: ['Au cabinet', 'In person'] },
  'IN_PERSON',
);

export const consultationModeLabel = consultationModeWords.label;
