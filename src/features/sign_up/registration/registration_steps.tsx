import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineContactEmergency from '~icons/ic/outline-contact-emergency';
import IcOutlineContactPhone from '~icons/ic/outline-contact-phone';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineLocationOn from '~icons/ic/outline-location-on';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import {
  addressQuestion,
  contactPersonQuestions,
  emailQuestion,
  phoneQuestion,
} from '../../../core/form/contact_questions';
import type { FormItem, Questions } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { missingAnswer } from '../../../core/form/form_problems';
import type { WizardStep } from '../../../core/form/form_wizard';
import { termsQuestions } from '../../../core/form/terms_questions';
import type { ZoneCascade } from '../../../core/geo/zone_cascade';
import type { Wording } from '../../../core/text/wording';
import { PasswordChecklist } from '../../access/password/password_checklist';
import { type PasswordStore, passwordQuestion } from '../../access/password/password_question';
import { HomeAddress } from './home_address';
import { documentQuestions, personQuestions } from './registration_questions';
import { ReviewStep } from './review_step';

const personal: Wording = ['Informations personnelles', 'Personal information'];
const contactPerson: Wording = ['Personne à contacter', 'Contact person'];
const newPassword: Wording = ['Mot de passe', 'Password'];

/** With a password the last step opens the account; without one the patient reviews what she has told. */
export const registrationSteps = (
  zones: ZoneCascade,
  password: PasswordStore | null,
  hasCheckedNames = false,
): WizardStep[] => [
  {
    title: personal,
    items: [
      {
        kind: 'section',
        icon: <IcOutlinePerson />,
        title: personal,
        items: hasCheckedNames ? personQuestions.map(lockedName) : personQuestions,
      },
    ],
  },
  {
    title: ['Coordonnées et adresse', 'Contact and address'],
    items: [
      {
        kind: 'section',
        icon: <IcOutlineContactPhone />,
        title: ['Coordonnées', 'Contact details'],
        // Somebody who is signed in has given her address already.
        items: [phoneQuestion, ...(password ? [emailQuestion] : [])],
      },
      {
        kind: 'section',
        icon: <IcOutlineLocationOn />,
        title: ['Adresse de résidence', 'Home address'],
        items: [
          {
            kind: 'own',
            view: <HomeAddress zones={zones} />,
            // Without the list of provinces nobody can choose one.
            problems: ({ provinceCode }): Problems =>
              provinceCode || zones.steps.getState()[0]?.hasFailed ? {} : { provinceCode: missingAnswer },
          },
          addressQuestion,
        ],
      },
    ],
  },
  {
    title: contactPerson,
    items: [
      {
        kind: 'section',
        icon: <IcOutlineContactEmergency />,
        title: contactPerson,
        items: [
          {
            kind: 'note',
            icon: <IcOutlineInfo />,
            text: [
              "Cette personne sera prévenue en cas d'urgence ou si l'on ne peut pas vous joindre.",
              'This person will be contacted in an emergency or if you cannot be reached.',
            ],
          },
          ...contactPersonQuestions,
        ],
      },
    ],
  },
  {
    title: 'Documents',
    items: [
      {
        kind: 'section',
        icon: <IcOutlineBadge />,
        title: 'Documents',
        items: [
          {
            kind: 'note',
            icon: <IcOutlineInfo />,
            text: [
              "Votre pièce d'identité est vérifiée une seule fois par l'équipe Tuvela. Elle n'est jamais visible par les autres utilisateurs.",
              'Your identity document is checked once by the Tuvela team. It is never visible to other users.',
            ],
          },
          {
            kind: 'note',
            icon: <IcOutlineSchedule />,
            text: [
              "Vous pouvez aussi ajouter votre pièce plus tard depuis l'écran « Identité ». Elle sera nécessaire avant d'utiliser les services.",
              'You can also add your document later from the “Identity” screen. It will be required before using services.',
            ],
          },
          ...documentQuestions,
        ],
      },
    ],
  },
  {
    title: password ? newPassword : ['Vérification', 'Review'],
    needs: 'termsAccepted',
    items: [
      password
        ? { kind: 'section', icon: <IcOutlineLock />, title: newPassword, items: newAccountItems(password) }
        : { kind: 'own', view: <ReviewStep zones={zones} /> },
      ...termsQuestions('termsAccepted'),
    ],
  },
];

const lockedName = (question: (typeof personQuestions)[number]): FormItem =>
  question.kind === 'capitals' || question.kind === 'names'
    ? {
        ...question,
        locked: ['Vérifié avec votre dossier professionnel', 'Checked with your professional file'],
      }
    : question;

const newAccountItems = (password: PasswordStore): Questions => [
  passwordQuestion(password, PasswordChecklist),
  {
    kind: 'note',
    text: [
      "Pour utiliser Tuvela, ajoutez une pièce d'identité officielle. La carte nationale d'identité est la pièce prioritaire. Votre pièce sera examinée par notre équipe.",
      'To use Tuvela, add an official identity document. The national ID card is the preferred document. Our team will review it.',
    ],
  },
];
