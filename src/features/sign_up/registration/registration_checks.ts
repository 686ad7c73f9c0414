import { type UserErrorKey, userErrorMessage } from '../../../core/errors/app_error';
import { formatIsoDate } from '../../../core/text/dates';
import type { PickLocalized } from '../../../core/text/language';
import { toDrcInternationalPhone } from '../../../core/text/phone_number';
import { type Wording, wordingText } from '../../../core/text/wording';
import { isDocumentNumber } from '../../access/identity/identity_document_types';
import { PasswordRules } from '../../access/password/password_rules';
import type { RegistrationDraft } from './registration_draft';

const fullAge = 18;
const firstBirthday = '1901-01-01';

/** Whether somebody born on that day can't sign up alone yet; unknown without a day. */
export function isUnderAge(dateOfBirth: string | null, today = new Date()): boolean {
  if (dateOfBirth === null) return false;
  const [year = '', ...monthAndDay] = formatIsoDate(today).split('-');
  return dateOfBirth > [Number(year) - fullAge, ...monthAndDay].join('-');
}

export interface NewPassword {
  password: string;
  confirmation: string;
}

const known = (kind: UserErrorKey) => [userErrorMessage('fr', kind), userErrorMessage('en', kind)] as const;

const problems = {
  missing: ['Ce champ est obligatoire.', 'This field is required.'],
  phone: ['Numéro de téléphone invalide', 'Invalid phone number'],
  email: known('invalidEmail'),
  birthday: ['Vérifiez cette date.', 'Check this date.'],
  underAge: known('minorMustBeDeclared'),
  expired: known('documentExpired'),
  frontPhoto: ['Ajoutez la photo du recto de la pièce.', 'Add the photo of the front of the document.'],
  password: [
    'Le mot de passe ne respecte pas les règles ci-dessous',
    'The password does not meet the rules below',
  ],
  confirmation: ['Les deux mots de passe sont différents', 'The two passwords do not match'],
} as const;

type Problem = keyof typeof problems;
export type CheckedField = keyof RegistrationDraft | keyof NewPassword;
/** What is wrong with a step, by its fields. */
export type Problems = Partial<Record<CheckedField, Problem | false>>;

export const problemWording = (problem: Problem): Wording => problems[problem];

export const problemText = (pickLocalized: PickLocalized, problem: Problem): string =>
  wordingText(pickLocalized, problems[problem]);

const missing = (text: string | null): Problem | false => !text?.trim() && 'missing';
const wrongPhone = (text: string): Problem | false =>
  missing(text) || (toDrcInternationalPhone(text) === null && 'phone');

export const isEmailAddress = (text: string): boolean => /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(text.trim());

export const checkNewPassword = ({ password, confirmation }: NewPassword): Problems => ({
  password: !new PasswordRules(password).valid && 'password',
  confirmation: confirmation !== password && 'confirmation',
});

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
  ({ newPassword }) => (newPassword ? checkNewPassword(newPassword) : {}),
];

/** The step with which a registration ends. */
export const lastStep = stepChecks.length - 1;

export const checkStep = (step: number, registration: CheckedRegistration): Problems =>
  stepChecks[step]?.(registration) ?? {};

export const isFlawless = (found: Problems): boolean => Object.values(found).every((problem) => !problem);
