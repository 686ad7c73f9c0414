import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineMail from '~icons/ic/outline-mail';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { userErrorWording } from '../../../core/errors/app_error_sentences';
import { emailQuestion } from '../../../core/form/contact_questions';
import type { FormItem } from '../../../core/form/form_item';
import { termsQuestions } from '../../../core/form/terms_questions';
import { isEmailAddress } from '../../../core/text/email_address';
import { PasswordRuleRows } from '../../access/password/password_checklist';
import { type PasswordStore, passwordQuestion } from '../../access/password/password_question';

/**
 * The last step of every application. The password is given while there is no account yet; between it and the
 * terms stand the items of the application's own.
 */
export const ApplicationAccountStep = (password: PasswordStore | null, own: FormItem[] = []): FormItem[] => [
  ...(password ? [loginSection(password)] : []),
  ...own,
  ...termsQuestions('terms_accepted'),
  {
    kind: 'note',
    icon: <IcRoundVerifiedUser />,
    tone: 'teal',
    text: [
      "Votre compte sera opérationnel après la vérification de vos documents. L'abonnement se paie ensuite.",
      'Your account will be active once your documents are checked. The subscription is paid afterwards.',
    ],
  },
];

const loginSection = (password: PasswordStore): FormItem => ({
  kind: 'section',
  icon: <IcOutlineLock />,
  title: ['Mot de passe', 'Password'],
  items: [
    {
      kind: 'email',
      name: 'login_email',
      label: ['Adresse e-mail de connexion', 'Login email address'],
      icon: <IcOutlineMail />,
      note: emailQuestion.note,
      required: true,
      check: (email) => (isEmailAddress(email) ? null : userErrorWording('invalidEmail')),
    },
    passwordQuestion(password, PasswordRuleRows),
  ],
});
