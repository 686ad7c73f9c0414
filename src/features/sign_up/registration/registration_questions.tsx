import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineFlag from '~icons/ic/outline-flag';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineWc from '~icons/ic/outline-wc';
import { fullAge } from '../../../../contract/family';
import type { JsonMap } from '../../../core/backend/json_map';
import { userErrorWording } from '../../../core/errors/app_error_sentences';
import { type AnswersTo, readAnswers } from '../../../core/form/answers';
import {
  addressQuestion,
  contactPersonQuestions,
  emailQuestion,
  phoneQuestion,
} from '../../../core/form/contact_questions';
import type { Questions } from '../../../core/form/form_item';
import { photosIn } from '../../../core/form/taken_photos';
import { termsQuestions } from '../../../core/form/terms_questions';
import { textOf } from '../../../core/form/text_answer';
import { nationalityChoices } from '../../../core/reference/nationalities';
import { localNow } from '../../../core/state/server_clock';
import { yearsSince } from '../../../core/text/ages';
import type { Wording } from '../../../core/text/wording';
import { identityDocumentQuestions } from '../../access/identity/identity_document_questions';

const longestName = 100;
const firstBirthday = '1901-01-01';

const example = (name: string): Wording => [`Ex. : ${name}`, `E.g. ${name}`];

/** Whether somebody born on that day can't sign up alone yet. */
export const isUnderAge = (dateOfBirth: string, today = localNow()): boolean =>
  yearsSince(dateOfBirth, today) < fullAge;

export const personQuestions = [
  {
    kind: 'photo',
    isPortrait: true,
    name: 'photoLocalPath',
    label: ['Votre photo', 'Your photo'],
    tag: 'registration_photo',
    note: [
      'Photo de face, visage bien visible (type passeport).',
      'Front-facing photo, face clearly visible (passport style).',
    ],
  },
  {
    kind: 'capitals',
    name: 'lastName',
    label: ['Nom', 'Last name'],
    required: true,
    icon: <IcOutlineBadge />,
    hint: example('MBUYI'),
    autoComplete: 'family-name',
    most: longestName,
  },
  {
    kind: 'capitals',
    name: 'middleName',
    label: ['Postnom', 'Middle name (postnom)'],
    icon: <IcOutlineBadge />,
    hint: example('KALONJI'),
    autoComplete: 'additional-name',
    most: longestName,
  },
  {
    kind: 'names',
    name: 'firstName',
    label: ['Prénom', 'First name'],
    required: true,
    icon: <IcOutlinePerson />,
    hint: example('Grâce'),
    autoComplete: 'given-name',
    most: longestName,
  },
  {
    kind: 'birthday',
    name: 'dateOfBirth',
    label: ['Date de naissance', 'Date of birth'],
    required: true,
    check(day) {
      if (day < firstBirthday) return ['Vérifiez cette date.', 'Check this date.'];
      return isUnderAge(day) ? userErrorWording('minorMustBeDeclared') : null;
    },
  },
  {
    kind: 'select',
    name: 'sex',
    label: ['Sexe à la naissance', 'Sex at birth'],
    required: true,
    icon: <IcOutlineWc />,
    options: {
      FEMALE: ['Féminin', 'Female'],
      MALE: ['Masculin', 'Male'],
      INTERSEX: ['Intersexe', 'Intersex'],
      UNDISCLOSED: ['Je préfère ne pas répondre', 'Prefer not to say'],
    },
  },
  {
    kind: 'select',
    name: 'nationalityCode',
    label: ['Nationalité', 'Nationality'],
    required: true,
    icon: <IcOutlineFlag />,
    options: nationalityChoices,
    assumed: 'CD',
  },
] as const satisfies Questions;

const codeOf = (value: unknown): string | null => textOf(value) || null;

/** `HomeAddress` asks for them. */
const zoneAnswers = [
  { kind: 'own', view: null, name: 'provinceCode', read: codeOf },
  { kind: 'own', view: null, name: 'cityCode', read: codeOf },
  { kind: 'own', view: null, name: 'communeCode', read: codeOf },
  { kind: 'own', view: null, name: 'addressDetail', read: (value) => textOf(value).trim() },
] as const satisfies Questions;

export const documentQuestions = identityDocumentQuestions(
  {
    type: 'idType',
    otherLabel: 'idOtherLabel',
    number: 'idNumber',
    expires: 'idExpires',
    front: 'idFrontPath',
    back: 'idBackPath',
  },
  { isOptional: true, typeLabel: ["Pièce d'identité", 'Identity document'] },
);

/** Everything that a patient tells before she has a record. */
const questions = [
  ...personQuestions,
  phoneQuestion,
  emailQuestion,
  ...zoneAnswers,
  addressQuestion,
  ...contactPersonQuestions,
  ...documentQuestions,
  ...termsQuestions('termsAccepted'),
] as const satisfies Questions;

export type RegistrationDraft = AnswersTo<typeof questions>;

export const readRegistration = (form: JsonMap): RegistrationDraft => readAnswers(questions, form);

export const registrationPhotos = (form: JsonMap): string[] => photosIn(questions, form);
