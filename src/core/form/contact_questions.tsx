import IcOutlineEmail from '~icons/ic/outline-email';
import IcOutlineGroup from '~icons/ic/outline-group';
import IcOutlineHome from '~icons/ic/outline-home';
import IcOutlineHomeWork from '~icons/ic/outline-home-work';
import IcOutlinePerson from '~icons/ic/outline-person';
import { userErrorWording } from '../errors/app_error_sentences';
import { contactRelationOptions } from '../reference/contact_relations';
import { isEmailAddress } from '../text/email_address';
import type { Wording } from '../text/wording';
import type { Questions, TextQuestion } from './form_item';

const exampleAddress: Wording = ['Ex. : N° 12, avenue des Héros', 'E.g. No. 12, avenue des Héros'];

/** The address with which somebody signs in. */
export const emailQuestion = {
  kind: 'email',
  name: 'email',
  label: ['Adresse e-mail', 'Email address'],
  required: true,
  missing: userErrorWording('invalidEmail'),
  icon: <IcOutlineEmail />,
  hint: ['nom@exemple.cd', 'name@example.cd'],
  note: [
    "Vous y recevrez un lien à ouvrir. Votre adresse se trouve dans l'application e-mail de votre téléphone.",
    "You will get a link there to open. Your phone's email app shows your address.",
  ],
  check: (email) => (isEmailAddress(email) ? null : userErrorWording('invalidEmail')),
} as const satisfies TextQuestion;

export const phoneQuestion = {
  kind: 'phone',
  name: 'phone',
  label: ['Numéro de téléphone', 'Phone number'],
  required: true,
} as const satisfies TextQuestion;

/** Where somebody lives, below the zone. */
export const addressQuestion = {
  kind: 'text',
  name: 'addressLine',
  label: ['Adresse complète', 'Full address'],
  required: true,
  icon: <IcOutlineHomeWork />,
  hint: exampleAddress,
  autoComplete: 'street-address',
  most: 300,
} as const satisfies TextQuestion;

/** Whom to call when something happens to a patient. The phone's own address book mustn't fill in hers. */
export const contactPersonQuestions = [
  {
    kind: 'text',
    name: 'contactName',
    label: ['Nom complet', 'Full name'],
    required: true,
    icon: <IcOutlinePerson />,
    hint: ['Ex. : Ilunga Christian', 'E.g. Ilunga Christian'],
    autoComplete: 'off',
    most: 100,
  },
  {
    kind: 'select',
    name: 'contactRelation',
    label: ['Lien avec vous', 'Relationship to you'],
    icon: <IcOutlineGroup />,
    options: contactRelationOptions,
    required: true,
  },
  {
    kind: 'phone',
    name: 'contactPhone',
    label: ['Téléphone de la personne à contacter', "Contact person's phone"],
    required: true,
    autoComplete: 'off',
  },
  {
    kind: 'text',
    name: 'contactAddress',
    label: ['Adresse de la personne à contacter', "Contact person's address"],
    icon: <IcOutlineHome />,
    hint: exampleAddress,
    autoComplete: 'off',
    most: 300,
  },
] as const satisfies Questions;
