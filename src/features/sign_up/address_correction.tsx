import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import type { AccountKind } from '../../core/account/account_kind_rules';
import { pushView } from '../../core/navigation/page_stack';
import { isEmailAddress } from '../../core/text/email_address';
import { usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { PasswordField } from '../../core/ui/fields/password_field';
import { TextField } from '../../core/ui/fields/text_field';
import { problemText } from './registration/registration_checks';
import { correctAddress, type SentMail } from './sign_up';

interface MistypedAddress {
  kind: AccountKind;
  address: string;
}

/** Lets somebody who mistyped her address write it again; answers where the mail has gone now. */
export const askForRightAddress = (mistyped: MistypedAddress): Promise<SentMail | null | undefined> =>
  pushView<SentMail | null>(<AddressCorrection {...mistyped} />, 'dialog');

function AddressCorrection({ kind, address }: MistypedAddress) {
  const pickLocalized = usePickLocalized();
  const [email, setEmail] = useState(address);
  const [password, setPassword] = useState('');
  const [isChecked, setChecked] = useState(false);
  return (
    <SavingDialog
      title={pickLocalized("Corriger l'adresse", 'Correct the address')}
      saveLabel={pickLocalized("Envoyer l'e-mail", 'Send the email')}
      check={() => {
        setChecked(true);
        return isEmailAddress(email) && password !== '';
      }}
      save={() => correctAddress(kind, address, email.trim(), password)}
    >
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
    </SavingDialog>
  );
}
