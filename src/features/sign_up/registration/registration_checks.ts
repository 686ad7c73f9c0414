import { userErrorWording } from '../../../core/errors/app_error';
import { fullAge, yearsSince } from '../../../core/text/ages';
import { formatIsoDate } from '../../../core/text/dates';
import { isEmailAddress } from '../../../core/text/email_address';
import type { PickLocalized } from '../../../core/text/language';
import { toDrcInternationalPhone } from '../../../core/text/phone_number';
import { type Wording, wordingText } from '../../../core/text/wording';
import { isDocumentNumber } from '../../access/identity/identity_document_types';
import { checkNewPassword, type NewPassword, newPasswordProblems } from '../../access/password/new_password';
import type { RegistrationDraft } from './registration_draft';

const firstBirthday = '1901-01-01';

/** Whether somebody born on that day can't sign up alone yet; unknown without a day. */
export const isUnderAge = (dateOfBirth: string | null, today = new Date()): boolean =>
  dateOfBirth !== null && yearsSince(dateOfBirth, today) < fullAge;

const problems = {
  missing: ['Ce champ est obligatoire.', 'This field is required.'],
  phone: ['Numéro de téléphone invalide', 'Invalid phone number'],
  email: userErrorWording('invalidEmail'),
  birthday: ['Vérifiez cette date.', 'Check this date.'],
  underAge: userErrorWording('minorMustBeDeclared'),
  expired: userErrorWording('documentExpired'),
  frontPhoto: ['Ajoutez la photo du recto de la pièce.', 'Add the photo of the front of the document.'],
  ...newPasswordProblems,
} satisfies Record<string, Wording>;

type Problem = keyof typeof problems;
export type CheckedField = keyof RegistrationDraft | keyof NewPassword;
/** What is wrong with a step, by its fields. */
export type Problems = Partial<Record<CheckedField, Problem | false>>;

export const problemText = (pickLocalized: PickLocalized, problem: Problem): string =>
  wordingText(pickLocalized, problems[problem]);

const missing = (text: string | null): Problem | false => !text?.trim() && 'missing';
const wrongPhone = (text: string): Problem | false =>
  missing(text) || (toDrcInternationalPhone(text) === null && 'phone');

export interface CheckedRegistration {
  draft: RegistrationDraft;
  /** Only asked for when the account is new. */
  newPassword: NewPassword | null;
  /** Without the list of provinces nobody can choose one. */
  hasProvinces: boolean;
}

function checkDocument(draft: RegistrationDraft): Problems {
  const hasFront = draft.idFrontPath !== null;
  const hasNumber = draft.idNumber.trim() !== '';
  const isOther = draft.idType === 'OTHER_OFFICIAL_DOCUMENT';
  return {
    idOtherLabel: hasFront && isOther && missing(draft.idOtherLabel),
    idNumber: (hasFront || hasNumber) && !isDocumentNumber(draft.idNumber) && 'missing',
    idExpires: draft.idExpires !== null && draft.idExpires < formatIsoDate(new Date()) && 'expired',
    idFrontPath: hasNumber && !hasFront && 'frontPhoto',
  };
}

const stepChecks: readonly ((registration: CheckedRegistration) => Problems)[] = [
  ({ draft }) => {
    const { dateOfBirth } = draft;
    return {
      lastName: missing(draft.lastName),
      firstName: missing(draft.firstName),
      dateOfBirth:
        missing(dateOfBirth) ||
        (dateOfBirth !== null && dateOfBirth < firstBirthday && 'birthday') ||
        (isUnderAge(dateOfBirth) && 'underAge'),
      sex: missing(draft.sex),
    };
  },
  ({ draft, newPassword, hasProvinces }) => ({
    phone: wrongPhone(draft.phone),
    email: newPassword !== null && !isEmailAddress(draft.email) && 'email',
    provinceCode: hasProvinces && missing(draft.provinceCode),
    addressLine: missing(draft.addressLine),
  }),
  ({ draft }) => ({
    contactName: missing(draft.contactName),
    contactRelation: missing(draft.contactRelation),
    contactPhone: wrongPhone(draft.contactPhone),
  }),
  ({ draft }) => checkDocument(draft),
  ({ draft, newPassword }) => ({
    ...(newPassword && checkNewPassword(newPassword)),
    termsAccepted: !draft.termsAccepted && 'missing',
  }),
];

/** The step with which a registration ends. */
export const lastStep = stepChecks.length - 1;

export const checkStep = (step: number, registration: CheckedRegistration): Problems =>
  stepChecks[step]?.(registration) ?? {};

export const isFlawless = (found: Problems): boolean => Object.values(found).every((problem) => !problem);
