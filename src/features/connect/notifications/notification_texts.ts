import type {
  CareTeamTitleKey,
  NotificationTitleKey,
  OtherTitleKey,
  PatientTitleKey,
} from '../../../../contract/connect/notification_title_key';
import type { Wording } from '../../../core/text/wording';
import { accountTexts } from './texts/account_texts';
import { consultationTexts } from './texts/consultation_texts';
import { emergencyTexts } from './texts/emergency_texts';
import { organisationTexts } from './texts/organisation_texts';
import type { TextAboutPatient } from './texts/text_about_patient';
import { treatmentTexts } from './texts/treatment_texts';
import { reader, type Whom } from './whom';

const texts: Record<OtherTitleKey, Wording> & Record<PatientTitleKey | CareTeamTitleKey, TextAboutPatient> = {
  ...consultationTexts,
  ...treatmentTexts,
  ...emergencyTexts,
  ...organisationTexts,
  ...accountTexts,
};

/** A backend that is newer than this build may send keys that have no sentence yet. */
const anyNotification: Wording = ['Vous avez une nouvelle notification.', 'You have a new notification.'];

const hasText = (key: string): key is NotificationTitleKey => Object.hasOwn(texts, key);

const textOf = (titleKey: string): Wording | TextAboutPatient =>
  hasText(titleKey) ? texts[titleKey] : anyNotification;

const tellsOfPatient = (text: Wording | TextAboutPatient): text is TextAboutPatient =>
  typeof text === 'object' && 'what' in text;

export const isAboutPatient = (titleKey: string): boolean => tellsOfPatient(textOf(titleKey));

/** What a notification says to its reader. Whoever acts for others too learns for whom it is. */
export function notificationText(titleKey: string, whom: Whom = reader): Wording {
  const text = textOf(titleKey);
  if (!tellsOfPatient(text)) return text;
  const [what, whatInEnglish] = text.what;
  const [toDo, toDoInEnglish] = text.toDo;
  if (whom.is === 'someone') return [`${what} : voyez pour qui.`, `${whatInEnglish}: see for whom.`];
  const name = 'name' in whom ? whom.name : null;
  if (!name && text.plain) return text.plain;
  return [
    `${what}${name ? ` pour ${name}` : ''} : ${toDo}.`,
    `${whatInEnglish}${name ? ` for ${name}` : ''}: ${toDoInEnglish}.`,
  ];
}

/** All that a push message may say of it: it names nobody, as others see the screen too. */
export const sentencesOf = (titleKey: string): string[] =>
  [reader, { is: 'someone' } as const].flatMap((whom) => notificationText(titleKey, whom));
