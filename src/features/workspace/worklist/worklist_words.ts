import type { WorklistKind } from '../../../../contract/workspace/worklist';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';

const kinds = vocabulary<WorklistKind>({
  EMERGENCY: ['Urgence à proximité', 'Nearby emergency'],
  EMERGENCY_IN_PROGRESS: ['Mon urgence en cours', 'My ongoing emergency'],
  CRITICAL_LAB_RESULT: ['Résultat critique à acquitter', 'Critical result to acknowledge'],
  SPECIMEN_RECOLLECT: ['Prélèvement à refaire', 'Specimen to retake'],
  SPECIMEN_REJECTED: ['Prélèvement refusé par le laboratoire', 'Specimen rejected by the laboratory'],
  MEASUREMENT_ALERT: ['Alerte de mesures', 'Reading alert'],
  ADHERENCE_ALERT: ['Oublis de traitement', 'Missed doses'],
  ADVERSE_EVENT: ['Effet indésirable déclaré', 'Reported side effect'],
  SUBSTITUTION_REQUEST: ['Demande de substitution', 'Substitution request'],
  TRANSFER_REQUEST: ['Demande de transfert', 'Transfer request'],
});

export const worklistKindLabel = (pickLocalized: PickLocalized, kind: string): string =>
  kinds.label(pickLocalized, kind);

const severities = vocabulary(
  { CRITICAL: ['Critique', 'Critical', 'red'], URGENT: ['Urgent', 'Urgent', 'orange'] },
  ['À voir', 'To review', 'blue'],
);

export const worklistSeverityColor = severities.tone;
/** For those who can't tell the colours apart. */
export const worklistSeverityLabel = severities.label;
