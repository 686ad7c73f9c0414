import { useState } from 'react';
import { shortestPassword } from '../../../../contract/access/new_password';
import { usePickLocalized } from '../../../core/text/language';
import { PasswordField } from '../../../core/ui/fields/password_field';
import type { NewPassword } from './new_password';

interface NewPasswordFieldsProps {
  value: NewPassword;
  onChange: (changes: Partial<NewPassword>) => void;
  errorOf: (field: keyof NewPassword) => string | null;
}

/** A new password, typed twice. */
export function NewPasswordFields({ value, onChange, errorOf }: NewPasswordFieldsProps) {
  const pickLocalized = usePickLocalized();
  const [isHidden, setHidden] = useState(true);
  const shared = { required: true, autoComplete: 'new-password', isHidden, onHide: setHidden } as const;
  return (
    <>
      <PasswordField
        {...shared}
        label={pickLocalized('Mot de passe', 'Password')}
        hint={pickLocalized(`${shortestPassword} caractères`, `${shortestPassword} characters`)}
        defaultValue={value.password}
        onChange={(password) => onChange({ password })}
        error={errorOf('password')}
      />
      <PasswordField
        {...shared}
        label={pickLocalized('Confirmer le mot de passe', 'Confirm password')}
        hint={pickLocalized('Répétez votre mot de passe', 'Repeat your password')}
        defaultValue={value.confirmation}
        onChange={(confirmation) => onChange({ confirmation })}
        error={errorOf('confirmation')}
      />
    </>
  );
}
