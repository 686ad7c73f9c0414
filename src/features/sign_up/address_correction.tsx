import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import type { AccountKind } from '../../core/account/account_kind_rules';
import { type AppError, toAppError } from '../../core/errors/app_error';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { isEmailAddress } from '../../core/text/email_address';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { Form } from '../../core/ui/fields/form';
import { PasswordField } from '../../core/ui/fields/password_field';
import { TextField } from '../../core/ui/fields/text_field';
import { problemText } from './registration/registration_checks';
import { correctAddress } from './sign_up';

interface MistypedAddress {
  kind: AccountKind;
  address: string;
}

/** Lets somebody who mistyped her address write it again; answers where the mail has gone now. */
export const askForRightAddress = (mistyped: MistypedAddress): Promise<string | undefined> =>
  pushView<string>(<AddressCorrection {...mistyped} />, 'dialog');

function AddressCorrection({ kind, address }: MistypedAddress) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [email, setEmail] = useState(address);
  const [password, setPassword] = useState('');
  const [isChecked, setChecked] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<AppError | null>(null);

  async function send() {
    setChecked(true);
    if (isBusy || !isEmailAddress(email) || password === '') return;
    setBusy(true);
    setError(null);
    try {
      page.close(await correctAddress(kind, address, email.trim(), password));
    } catch (failure) {
      setError(toAppError(failure));
    } finally {
      setBusy(false);
    }
  }

  return (
    <DialogFrame title={pickLocalized("Corriger l'adresse", 'Correct the address')}>
      <Form onSubmit={send}>
        {error && <ErrorBanner message={error.messageIn(language)} />}
        <TextField
          label={pickLocalized('Adresse e-mail', 'Email address')}
          type="email"
          icon={<IcOutlineEmail />}
          autoComplete="email"
          autoCapitalize="none"
          spellCheck={false}
          value={email}
          onChange={setEmail}
          error={isChecked && !isEmailAddress(email) ? problemText(pickLocalized, 'email') : null}
        />
        <PasswordField
          label={pickLocalized('Mot de passe', 'Password')}
          note={pickLocalized(
            "Celui que vous avez choisi pour votre inscription : il montre que c'est bien vous.",
            'The one you chose when you signed up: it shows that it is you.',
          )}
          autoComplete="current-password"
          value={password}
          onChange={setPassword}
          error={isChecked && password === '' ? problemText(pickLocalized, 'missing') : null}
        />
        <PrimaryButton
          type="submit"
          label={pickLocalized("Envoyer l'e-mail", 'Send the email')}
          busy={isBusy}
        />
      </Form>
    </DialogFrame>
  );
}
