/** What somebody can have done with a record; all of it stands in the log that its owner reads. */
export type RecordLook =
  | 'TRANSCRIPT_READ'
  | 'TRANSCRIPT_DOWNLOADED'
  | 'REPORT_READ'
  | 'REPORT_DOWNLOADED'
  | 'REPORT_SIGNED'
  | 'ITEM_SHARED'
  | 'ITEM_SHARE_REVOKED'
  | 'TRANSCRIPT_SEALED'
  | 'TRANSCRIPTION_CONSENT_GIVEN'
  | 'TRANSCRIPTION_CONSENT_REFUSED'
  | 'SCREEN_CAPTURE_DETECTED'
  | 'CROSS_PATIENT_ATTEMPT'
  | 'PHOTO_READ'
  | 'CARD_READ'
  | 'TIMELINE_READ'
  | 'DOCUMENTS_READ'
  | 'CONFERENCE_RECORD_READ'
  | 'VACCINATIONS_READ'
  | 'MONITORING_READ'
  | 'ONCOLOGY_READ'
  | 'SUPPORT_REQUEST_READ'
  | 'PREGNANCY_READ'
  | 'BIRTH_DATA_READ';

/** What can have been decided about who may see a record; these lines stand in the privacy centre. */
export type PrivacyDecision =
  | 'PRIVACY_CONSENT_GRANTED'
  | 'PRIVACY_CONSENT_REVOKED'
  | 'PRIVACY_CONSENT_EXPIRED'
  | 'PRIVACY_CONSENT_SHORTENED'
  | 'PRIVACY_PROFESSIONAL_ACCESS_ENDED'
  | 'PRIVACY_AI_ENABLED'
  | 'PRIVACY_AI_DISABLED'
  | 'PRIVACY_DEVICE_PAIRED'
  | 'PRIVACY_DEVICE_REVOKED'
  | 'PRIVACY_REQUEST_SUBMITTED';

/** How Tuvela, or its author, has settled a request about somebody's data. */
export type SettledRequest =
  `PRIVACY_REQUEST_${'IN_REVIEW' | 'COMPLETED' | 'PARTIALLY_COMPLETED' | 'REJECTED' | 'CANCELLED'}`;
