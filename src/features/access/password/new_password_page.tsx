import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcRoundClose from '~icons/ic/round-close';
import { forgetMailLink, mailLinkProvider, readPasswordLink } from '../../../core/account/mail_link';
import { SessionNotifier } from '../../../core/account/session_notifier';
import { type Explain, failureSentence } from '../../../core/errors/refusal';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { goTo } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextField } from '../../../core/ui/fields/text_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { SupportContacts } from '../../help/support_contacts';
import { codeQuestion, wrongCode } from '../code_question';
import { PasswordChecklist } from './password_checklist';
import { createPasswordStore, type PasswordStore, passwordQuestion } from './password_question';
import {
  factorOf,
  isWrongCode,
  type PasswordRecovery,
  passwordRecoveryProvider,
  saveNewPassword,
} from './password_recovery';

/** Goes on as if no link had led here. */
function leave(location: '/sign-in' | '/forgot-password', email?: string): void {
  forgetMailLink();
  void SessionNotifier.start();
  goTo(location, email);
}

/** Where a mailed link leads that lets somebody choose a new password. */
export function NewPasswordPage() {
  const pickLocalized = usePickLocalized();
  const [proof] = useState(() => readPasswordLink() ?? '');
  const recovery = useQuery(passwordRecoveryProvider(proof));
  return (
    <SimplePage
      title={pickLocalized('Nouveau mot de passe', 'New password')}
      action={{
        label: pickLocalized('Annuler', 'Cancel'),
        icon: <IcRoundClose />,
        onPress: () => {
          recovery.data?.close();
          leave('/sign-in');
        },
      }}
    >
      <AsyncContent of={recovery}>
        {(opened) => (opened ? <NewPasswordForm recovery={opened} /> : <UsedLink />)}
      </AsyncContent>
    </SimplePage>
  );
}

function UsedLink() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p role="alert">
        {pickLocalized(
          'Ce lien a expiré ou a déjà servi. Demandez-en un autre.',
          'This link has expired or has already been used. Ask for another one.',
        )}
      </p>
      <PrimaryButton
        label={pickLocalized('Recevoir un autre lien', 'Get another link')}
        onPress={() => leave('/forgot-password')}
      />
    </>
  );
}

const questionsFor = (password: PasswordStore, hasFactor: boolean) =>
  [
    passwordQuestion(password, PasswordChecklist),
    {
      ...codeQuestion,
      note: ["Celui de votre application d'authentification.", 'The one from your authenticator app.'],
      when: () => hasFactor,
    },
  ] as const satisfies Questions;

const explain: Explain = (failure) => (isWrongCode(failure) ? wrongCode : failureSentence(failure));

function NewPasswordForm({ recovery }: { recovery: PasswordRecovery }) {
  const pickLocalized = usePickLocalized();
  const { email } = recovery.user;
  const factorId = factorOf(recovery);
  const [password] = useState(createPasswordStore);
  const [questions] = useState(() => questionsFor(password, factorId != null));
  return (
    <>
      <FormTask
        name="new_password"
        about={null}
        submitLabel={pickLocalized('Enregistrer le mot de passe', 'Save the password')}
        questions={questions}
        explain={explain}
        save={({ code }) =>
          saveNewPassword(recovery, password.getState().password, factorId ? { factorId, code } : null)
        }
        onSaved={() => {
          mailLinkProvider.setState({ outcome: 'newPassword' });
          // Whoever has turned back meanwhile isn't taken anywhere.
          if (readPasswordLink()) leave('/sign-in', email);
        }}
      >
        <TextField
          label={pickLocalized('Adresse e-mail', 'Email address')}
          icon={<IcOutlineEmail />}
          autoComplete="username"
          value={email}
          readOnly
        />
      </FormTask>
      {factorId && <LostAuthenticator />}
    </>
  );
}

/** Whose phone was stolen can't show its codes, and nobody but an agent can do without them. */
function LostAuthenticator() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p>
        {pickLocalized(
          "Vous n'avez plus le téléphone qui donne ce code ? Contactez le support : un agent vérifie que c'est bien vous et retire l'application d'authentification de votre compte. Demandez ensuite un nouveau lien, car celui-ci demandera toujours le code.",
          'You no longer have the phone that shows this code? Contact support: an agent checks that it is really you and removes the authenticator app from your account. Then ask for a new link, as this one will go on asking for the code.',
        )}
      </p>
      <SupportContacts />
    </>
  );
}
