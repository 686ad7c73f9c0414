import type { NotificationTitleKey } from '../../../../contract/connect/notification_title_key';
import type { Language } from '../../../core/text/language';
import { accountTexts } from './texts/account_texts';
import { consultationTexts } from './texts/consultation_texts';
import { emergencyTexts } from './texts/emergency_texts';
import { organisationTexts } from './texts/organisation_texts';
import { treatmentTexts } from './texts/treatment_texts';

const texts: Record<NotificationTitleKey, Record<Language, string>> = {
  ...consultationTexts,
  ...treatmentTexts,
  ...emergencyTexts,
  ...organisationTexts,
  ...accountTexts,
};

/** A backend that is newer than this build may send keys that have no sentence yet. */
const anyNotification = {
  fr: 'Vous avez une nouvelle notification.',
  en: 'You have a new notification.',
};

const hasText = (key: string): key is NotificationTitleKey => Object.hasOwn(texts, key);

export const notificationText = (language: Language, titleKey: string): string =>
  (hasText(titleKey) ? texts[titleKey] : anyNotification)[language];
