import { useState } from 'react';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcOutlineVisibilityOff from '~icons/ic/outline-visibility-off';
import { usePickLocalized } from '../text/language';
import { IconButton } from './icon_button';
import { TextField, type TextFieldProps } from './text_field';

type PasswordFieldProps = Omit<
  TextFieldProps,
  'type' | 'trailing' | 'multiline' | 'rows' | 'autoComplete' | 'formatter'
> & {
  /** Which password the phone may fill in or propose. */
  autoComplete: 'current-password' | 'new-password';
};

export function PasswordField(props: PasswordFieldProps) {
  const pickLocalized = usePickLocalized();
  const [isHidden, setIsHidden] = useState(true);
  return (
    <TextField
      icon={<IcOutlineLock />}
      {...props}
      type={isHidden ? 'password' : 'text'}
      autoCapitalize="none"
      spellCheck={false}
      trailing={
        <IconButton
          label={
            isHidden
              ? pickLocalized('Afficher le mot de passe', 'Show password')
              : pickLocalized('Masquer le mot de passe', 'Hide password')
          }
          icon={isHidden ? <IcOutlineVisibility /> : <IcOutlineVisibilityOff />}
          onPress={() => setIsHidden(!isHidden)}
        />
      }
    />
  );
}
