import IcOutlineInfo from '~icons/ic/outline-info';
import { fullAge } from '../../../contract/family';
import { shortestText } from '../../../contract/written_texts';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { refusalSentences } from '../../core/errors/refusal';
import { type AnswersTo, given } from '../../core/form/answers';
import type { FormItem, Questions } from '../../core/form/form_item';
import { PhotoCaptureField } from '../../core/form/photo_capture_field';
import { yearsSince } from '../../core/text/ages';
import { formatIsoDate } from '../../core/text/dates';
import type { Wording } from '../../core/text/wording';
import { relationships } from './family';

const notAMinor: Wording = [
  'Cette personne a 18 ans ou plus : elle doit créer son propre compte.',
  'This person is 18 or older: they must create their own account.',
];

export const explainRegistration = refusalSentences(
  {
    IDENTITY_VERIFICATION_REQUIRED: [
      "Faites d'abord vérifier votre propre identité (Profil → Identité).",
      'First have your own identity verified (Profile → Identity).',
    ],
    NOT_A_MINOR: notAMinor,
  },
  consultationErrorMessage,
);

const sex = {
  kind: 'select',
  look: 'chips',
  name: 'sex',
  label: ['Sexe', 'Sex'],
  options: {
    FEMALE: ['Fille', 'Girl'],
    MALE: ['Garçon', 'Boy'],
    UNDISCLOSED: ['Ne pas préciser', 'Prefer not to say'],
  },
} as const;

const birthday = [
  {
    kind: 'birthday',
    name: 'date_of_birth',
    label: ['Date de naissance', 'Date of birth'],
    required: true,
    range: (today) => ({ first: '1900-01-01', last: formatIsoDate(today) }),
    check: (day) => (yearsSince(day) >= fullAge ? notAMinor : null),
  },
] as const satisfies Questions;

const aboutChild = [
  {
    kind: 'note',
    icon: <IcOutlineInfo />,
    text: [
      'Votre identité doit être vérifiée. Joignez un justificatif du lien : acte de naissance, jugement de tutelle ou autre décision officielle.',
      'Your identity must be verified. Attach proof of the link: birth certificate, guardianship ruling or other official decision.',
    ],
  },
  {
    kind: 'text',
    name: 'full_name',
    label: ["Nom complet de l'enfant", "Child's full name"],
    required: true,
    check: (name) =>
      name.length < shortestText ? ['Écrivez le nom en entier.', 'Write the whole name.'] : null,
  },
  ...birthday,
  {
    // Such as her old father, for whom nobody can act here.
    kind: 'note',
    text: [
      "Elle peut l'ouvrir sur ce téléphone, après votre déconnexion. En cas d'urgence, votre bouton « Urgence » sert aussi pour elle.",
      'They can open it on this phone once you have signed out. In an emergency, your Emergency button also serves for them.',
    ],
    when: given(birthday, ({ date_of_birth: day }) => Boolean(day) && yearsSince(day) >= fullAge),
  },
] as const satisfies readonly FormItem[];

const aboutLink = [
  {
    kind: 'note',
    text: ['Nécessaire pour les courbes de croissance.', 'Needed for the growth charts.'],
  },
  {
    kind: 'select',
    look: 'rows',
    name: 'relationship',
    label: ["Votre lien avec l'enfant", 'Your link with the child'],
    options: relationships.options,
    assumed: 'PARENT',
  },
  {
    kind: 'photo',
    name: 'photo',
    label: ['Justificatif du lien', 'Proof of the link'],
    tag: 'representation',
    required: true,
    note: [
      "Photo nette et complète du document. Il n'est vu que par l'agent qui vérifie.",
      'A clear, complete photo of the document. Only the checking agent sees it.',
    ],
    capture: {
      Field: PhotoCaptureField,
      galleryLabel: ['Choisir une photo', 'Choose a photo'],
      limits: { maxSize: 2400, quality: 0.85 },
    },
  },
  {
    kind: 'consent',
    name: 'certified',
    label: [
      'Je certifie être le représentant légal de cet enfant et que les informations sont exactes.',
      "I certify that I am this child's legal representative and that the information is accurate.",
    ],
    required: true,
  },
] as const satisfies readonly FormItem[];

export const childQuestions = [
  ...aboutChild,
  { ...sex, assumed: 'UNDISCLOSED' },
  ...aboutLink,
] as const satisfies Questions;

/** After a refusal all else is filled in, but nobody tells the sex that she had given: unseen it would be lost. */
export const anotherProofQuestions = [
  ...aboutChild,
  { ...sex, required: true },
  ...aboutLink,
] as const satisfies Questions;

export const isRegistrationComplete = ({
  full_name,
  date_of_birth: day,
  sex,
  photo,
  certified,
}: AnswersTo<typeof childQuestions>): boolean =>
  full_name.length >= shortestText && Boolean(day && yearsSince(day) < fullAge && sex && photo && certified);
