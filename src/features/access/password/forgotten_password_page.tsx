import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import { userErrorWording } from '../../../core/errors/app_error';
import { isEmailAddress } from '../../../core/text/email_address';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { TextField } from '../../../core/ui/fields/text_field';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { mailPasswordLink } from './password_recovery';

/** Sends the link with which somebody chooses a new password. */
export function ForgottenPasswordPage({ email: known = '' }: { email?: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [email, setEmail] = useState(known);
  const [isWrong, setWrong] = useState(false);
  const [sentTo, setSentTo] = useState<string | null>(null);

  async function send() {
    setWrong(!isEmailAddress(email));
    if (!isEmailAddress(email)) return;
    await mailPasswordLink(email);
    setSentTo(email.trim());
  }

  return (
    <SimplePage title={pickLocalized('Mot de passe oublié', 'Forgot password')}>
      <TaskForm
        submitLabel={
          sentTo
            ? pickLocalized("Renvoyer l'e-mail", 'Resend the email')
            : pickLocalized('Recevoir le lien', 'Get the link')
        }
        onSubmit={send}
      >
        <p>
          {pickLocalized(
            "Écrivez l'adresse e-mail de votre compte. Vous y recevrez un lien pour choisir un nouveau mot de passe.",
            'Enter the email address of your account. We will send it a link to choose a new password.',
          )}
        </p>
        <TextField
          label={pickLocalized('Adresse e-mail', 'Email address')}
          type="email"
          hint="nom@exemple.cd"
          icon={<IcOutlineEmail />}
          autoComplete="username"
          autoCapitalize="none"
          spellCheck={false}
          value={email}
          onChange={setEmail}
          error={isWrong ? text(userErrorWording('invalidEmail')) : null}
        />
        <div role="status">
          {sentTo && (
            <InfoNote icon={<IcOutlineMarkEmailUnread />} tone="teal">
              {pickLocalized(
                `Si un compte existe avec l'adresse ${sentTo}, un e-mail y arrive dans quelques minutes. Ouvrez le lien qu'il contient, sur ce téléphone ou un autre. Pensez à regarder dans les courriers indésirables (spam). Pour en demander un autre, attendez une minute.`,
                `If there is an account with the address ${sentTo}, an email will arrive there within a few minutes. Open the link inside, on this phone or another one. Remember to check your spam folder. Wait a minute before asking for another one.`,
              )}
            </InfoNote>
          )}
        </div>
      </TaskForm>
    </SimplePage>
  );
}
