import type { CareTeamTitleKey } from '../../../../contract/connect/notification_title_key';

/** Whom a notification is about. */
export type Whom =
  | { is: 'reader' }
  /** A child of its reader, or somebody else for whom she acts. */
  | { is: 'family'; id: string; name: string }
  /** Her, or one of those: the backend hasn't said. */
  | { is: 'someone' }
  /** Of a professional, who may know more than the application does. */
  | { is: 'patient'; id: string | null; name: string | null };

export const reader: Whom = { is: 'reader' };

const careTeamKeys: Record<CareTeamTitleKey, true> = {
  notifAdherenceAlertCareTeam: true,
  notifMeasurementAlertCareTeam: true,
  notifMeasurementEscalation: true,
  notifTreatmentInterruption: true,
  notifAdverseEventReported: true,
  notifPharmacyPurchaseCompleted: true,
  notifClinicalAlert: true,
  notifLabCriticalEscalation: true,
  notifLabCriticalUnacknowledged: true,
  notifAiOutputReady: true,
};

/** Such notifications go to the professionals of a patient, not to her and her family. */
export const isCareTeamKey = (titleKey: string): boolean =>
  titleKey.includes('CareTeam') || Object.hasOwn(careTeamKeys, titleKey);
