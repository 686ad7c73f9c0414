import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import { toAppError, userErrorWording } from '../../../core/errors/app_error';
import { isEmailAddress } from '../../../core/text/email_address';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { wordingIn } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Form } from '../../../core/ui/fields/form';
import { TextField } from '../../../core/ui/fields/text_field';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { mailPasswordLink } from './password_recovery';

/** Sends the link with which somebody chooses a new password. */
export function ForgottenPasswordPage({ email: known = '' }: { email?: string }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [email, setEmail] = useState(known);
  const [isWrong, setWrong] = useState(false);
  const mail = useMutation({ mutationFn: mailPasswordLink });

  function send() {
    setWrong(!isEmailAddress(email));
    if (isEmailAddress(email) && !mail.isPending) mail.mutate(email);
  }

  return (
    <SimplePage title={pickLocalized('Mot de passe oublié', 'Forgot password')}>
      <p>
        {pickLocalized(
          "Écrivez l'adresse e-mail de votre compte. Vous y recevrez un lien pour choisir un nouveau mot de passe.",
          'Enter the email address of your account. We will send it a link to choose a new password.',
        )}
      </p>
      <Form onSubmit={send}>
        {mail.error && <ErrorBanner message={toAppError(mail.error).messageIn(language)} />}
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
          error={isWrong ? wordingIn(language, userErrorWording('invalidEmail')) : null}
        />
        <PrimaryButton
          type="submit"
          label={
            mail.isSuccess
              ? pickLocalized("Renvoyer l'e-mail", 'Resend the email')
              : pickLocalized('Recevoir le lien', 'Get the link')
          }
          busy={mail.isPending}
        />
      </Form>
      <div role="status">
        {mail.isSuccess && (
          <InfoNote icon={<IcOutlineMarkEmailUnread />} tone="teal">
            {pickLocalized(
              `Si un compte existe avec l'adresse ${mail.variables.trim()}, un e-mail y arrive dans quelques minutes. Ouvrez le lien qu'il contient, sur ce téléphone ou un autre. Pensez à regarder dans les courriers indésirables (spam).`,
              `If there is an account with the address ${mail.variables.trim()}, an email will arrive there within a few minutes. Open the link inside, on this phone or another one. Remember to check your spam folder.`,
            )}
          </InfoNote>
        )}
      </div>
    </SimplePage>
  );
}
