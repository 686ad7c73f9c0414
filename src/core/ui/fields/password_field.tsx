import { useState } from 'react';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcOutlineVisibilityOff from '~icons/ic/outline-visibility-off';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { TextField, type TextFieldProps } from './text_field';

type PasswordFieldProps = Omit<
  TextFieldProps,
  'type' | 'trailing' | 'multiline' | 'rows' | 'autoComplete' | 'formatter'
> & {
  /** Which password the phone may fill in or propose. */
  autoComplete: 'current-password' | 'new-password';
  /** For a password that is typed twice: both fields show it, or neither. */
  isHidden?: boolean;
  onHide?: (isHidden: boolean) => void;
};

export function PasswordField(props: PasswordFieldProps) {
  const pickLocalized = usePickLocalized();
  const [isOwnHidden, setOwnHidden] = useState(true);
  const { isHidden = isOwnHidden, onHide = setOwnHidden, ...field } = props;
  return (
    <TextField
      icon={<IcOutlineLock />}
      {...field}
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
          onPress={() => onHide(!isHidden)}
        />
      }
    />
  );
}
