import type { TimelineRow } from '../../../contract/record/record';
import { callAppRpc } from '../backend/backend';

export const timelinePageSize = 30;

/** Stand in the log that the patient can read. */
export const timelinePurposes = {
  own: 'Consultation de mon dossier',
  care: 'Suivi du patient (espace professionnel)',
} as const;

/** The rows behind one of them; two can share their instant, which is sent back as it came. */
export const readPatientTimeline = (
  patientId: string,
  before: TimelineRow | null,
  purpose: string,
): Promise<TimelineRow[]> =>
  callAppRpc('read_patient_timeline', {
    p_patient: patientId,
    p_purpose: purpose,
    p_before: before?.occurred_at ?? null,
    p_limit: timelinePageSize,
    p_before_id: before?.entry_id ?? null,
  });
