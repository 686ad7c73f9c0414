import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineMail from '~icons/ic/outline-mail';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { userErrorWording } from '../../../core/errors/app_error';
import { useFormField } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { push } from '../../../core/navigation/page_stack';
import { isEmailAddress } from '../../../core/text/email_address';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { checkNewPassword, type NewPassword, newPasswordProblems } from '../../access/password/new_password';
import { NewPasswordFields } from '../../access/password/new_password_fields';
import { PasswordRuleRows } from '../../access/password/password_checklist';

/** The password of an account that doesn't exist yet. It stays out of the form, which is kept on the phone. */
export type PasswordStore = StoreApi<NewPassword>;

export const createPasswordStore = (): PasswordStore =>
  createStore(() => ({ password: '', confirmation: '' }));

/**
 * The last step of every application. The password is given while there is no account yet; between it and the
 * terms stand the items of the application's own.
 */
export const ApplicationAccountStep = (password: PasswordStore | null, own: FormItem[] = []): FormItem[] => [
  ...(password ? [loginSection(password)] : []),
  ...own,
  {
    kind: 'consent',
    name: 'terms_accepted',
    label: [
      "J'ai lu et j'accepte les conditions d'utilisation et la politique de confidentialité de Tuvela RDC.",
      'I have read and accept the Tuvela RDC terms of use and privacy policy.',
    ],
    required: true,
  },
  { kind: 'own', view: <TermsLink /> },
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
      required: true,
      check: (email) => (isEmailAddress(email) ? null : userErrorWording('invalidEmail')),
    },
    {
      kind: 'own',
      view: <PasswordQuestion store={password} />,
      problems: () => passwordProblems(password.getState()),
    },
  ],
});

function passwordProblems(typed: NewPassword): Problems {
  const found = Object.entries(checkNewPassword(typed));
  return Object.fromEntries(
    found.flatMap(([field, problem]) => (problem ? [[field, newPasswordProblems[problem]]] : [])),
  );
}

function PasswordQuestion({ store }: { store: PasswordStore }) {
  const typed = useStore(store);
  const shown = {
    password: useFormField('password').error,
    confirmation: useFormField('confirmation').error,
  };
  // The form doesn't hear of a change here, so that what is still wrong has to be looked up.
  const isStillWrong = passwordProblems(typed);
  return (
    <>
      <NewPasswordFields
        value={typed}
        onChange={(changes) => store.setState(changes)}
        errorOf={(field) => (field in isStillWrong ? shown[field] : null)}
      />
      <PasswordRuleRows password={typed.password} />
    </>
  );
}

function TermsLink() {
  const pickLocalized = usePickLocalized();
  return (
    <div>
      <TextButton
        label={pickLocalized('Lire les conditions', 'Read the terms')}
        onPress={() => push('/legal')}
      />
    </div>
  );
}
