import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcRoundClose from '~icons/ic/round-close';
import { forgetMailLink, mailLinkProvider, readPasswordLink } from '../../../core/account/mail_link';
import { SessionNotifier } from '../../../core/account/session_notifier';
import { goTo } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextField } from '../../../core/ui/fields/text_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { CodeField, isWholeCode } from '../code_field';
import { checkNewPassword, newPasswordProblems } from './new_password';
import { NewPasswordFields } from './new_password_fields';
import { PasswordChecklist } from './password_checklist';
import { factorOf, isWrongCode, passwordRecoveryProvider, saveNewPassword } from './password_recovery';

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
        onPress: () => leave('/sign-in'),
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

function NewPasswordForm({ recovery }: { recovery: Parameters<typeof saveNewPassword>[0] }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [entered, setEntered] = useState({ password: '', confirmation: '' });
  const [code, setCode] = useState('');
  const [isChecked, setChecked] = useState(false);
  const [isRefused, setRefused] = useState(false);
  const { email } = recovery.user;
  const factorId = factorOf(recovery);
  const problems = checkNewPassword(entered);

  async function save() {
    setChecked(true);
    setRefused(false);
    if (problems.password || problems.confirmation || (factorId && !isWholeCode(code))) return;
    try {
      await saveNewPassword(recovery, entered.password, factorId ? { factorId, code } : null);
    } catch (failure) {
      if (!isWrongCode(failure)) throw failure;
      setRefused(true);
      return;
    }
    mailLinkProvider.setState({ outcome: 'newPassword' });
    // Whoever has turned back meanwhile isn't taken anywhere.
    if (readPasswordLink()) leave('/sign-in', email);
  }

  return (
    <TaskForm submitLabel={pickLocalized('Enregistrer le mot de passe', 'Save the password')} onSubmit={save}>
      <TextField
        label={pickLocalized('Adresse e-mail', 'Email address')}
        icon={<IcOutlineEmail />}
        autoComplete="username"
        value={email}
        readOnly
      />
      <NewPasswordFields
        value={entered}
        onChange={(changes) => setEntered((before) => ({ ...before, ...changes }))}
        errorOf={(field) => {
          const problem = isChecked && problems[field];
          return problem ? text(newPasswordProblems[problem]) : null;
        }}
      />
      <PasswordChecklist password={entered.password} />
      {factorId && (
        <CodeField
          value={code}
          onChange={setCode}
          note={pickLocalized(
            "Celui de votre application d'authentification.",
            'The one from your authenticator app.',
          )}
          error={
            isRefused || (isChecked && !isWholeCode(code))
              ? pickLocalized('Code incorrect ou expiré.', 'Incorrect or expired code.')
              : null
          }
        />
      )}
    </TaskForm>
  );
}
