import type { RecordLook } from '../../../../contract/record_access';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';

const actions = vocabulary<RecordLook>({
  TRANSCRIPT_READ: ['a lu une transcription', 'read a transcript'],
  TRANSCRIPT_DOWNLOADED: ['a téléchargé une transcription', 'downloaded a transcript'],
  REPORT_READ: ['a lu un rapport', 'read a report'],
  REPORT_DOWNLOADED: ['a téléchargé un rapport', 'downloaded a report'],
  REPORT_SIGNED: ['a signé un rapport', 'signed a report'],
  ITEM_SHARED: ['a partagé un élément', 'shared an item'],
  ITEM_SHARE_REVOKED: ['a retiré un partage', 'withdrew a share'],
  TRANSCRIPT_SEALED: ['transcription scellée', 'transcript sealed'],
  TRANSCRIPTION_CONSENT_GIVEN: ['a accepté la transcription', 'accepted the transcript'],
  TRANSCRIPTION_CONSENT_REFUSED: ['a refusé la transcription', 'declined the transcript'],
  SCREEN_CAPTURE_DETECTED: ["capture d'écran détectée", 'screenshot detected'],
  CROSS_PATIENT_ATTEMPT: [
    "tentative bloquée (dossier d'un autre patient)",
    "blocked attempt (another patient's record)",
  ],
  PHOTO_READ: ['a regardé une photo médicale', 'looked at a medical photo'],
  CARD_READ: ['a lu la carte médicale', 'read the medical card'],
  TIMELINE_READ: ["a lu l'historique du dossier", "read the record's timeline"],
  DOCUMENTS_READ: ['a lu les documents', 'read the documents'],
  CONFERENCE_RECORD_READ: ['a lu le dossier en concertation', 'read the record in a case conference'],
  VACCINATIONS_READ: ['a lu les vaccinations', 'read the vaccinations'],
  MONITORING_READ: ['a lu les mesures et le suivi', 'read the readings and their follow-up'],
  ONCOLOGY_READ: ["a lu le dossier d'oncologie", 'read the oncology record'],
  SUPPORT_REQUEST_READ: ["a lu une demande d'accompagnement", 'read a support request'],
  PREGNANCY_READ: ['a lu le dossier de grossesse', 'read the pregnancy record'],
  BIRTH_DATA_READ: ['a lu les données de naissance', 'read the birth data'],
});

export const accessActionLabel = (pickLocalized: PickLocalized, action: string): string =>
  actions.label(pickLocalized, action);
