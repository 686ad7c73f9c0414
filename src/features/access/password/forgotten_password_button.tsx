import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';

/** Leads to the mail with which a new password is chosen; the address is asked for when the button is pressed. */
export function ForgottenPasswordButton({ email }: { email: () => string | undefined }) {
  const pickLocalized = usePickLocalized();
  return (
    <TextButton
      label={pickLocalized('Mot de passe oublié ?', 'Forgot password?')}
      onPress={() => push('/forgot-password', email())}
    />
  );
}
