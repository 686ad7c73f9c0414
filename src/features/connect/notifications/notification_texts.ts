import type { NotificationTitleKey } from '../../../../contract/connect/notification_title_key';
import type { Wording } from '../../../core/text/wording';
import { accountTexts } from './texts/account_texts';
import { consultationTexts } from './texts/consultation_texts';
import { emergencyTexts } from './texts/emergency_texts';
import { organisationTexts } from './texts/organisation_texts';
import { treatmentTexts } from './texts/treatment_texts';

const texts: Record<NotificationTitleKey, Wording> = {
  ...consultationTexts,
  ...treatmentTexts,
  ...emergencyTexts,
  ...organisationTexts,
  ...accountTexts,
};

/** A backend that is newer than this build may send keys that have no sentence yet. */
const anyNotification: Wording = ['Vous avez une nouvelle notification.', 'You have a new notification.'];

const hasText = (key: string): key is NotificationTitleKey => Object.hasOwn(texts, key);

export const notificationText = (titleKey: string): Wording =>
  hasText(titleKey) ? texts[titleKey] : anyNotification;
