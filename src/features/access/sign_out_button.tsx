import IcRoundLogout from '~icons/ic/round-logout';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { askToSignOut } from './ask_to_sign_out';

/** For pages that somebody can't leave in another way yet. */
export function SignOutButton() {
  const pickLocalized = usePickLocalized();
  return (
    <TextButton
      label={pickLocalized('Se déconnecter', 'Sign out')}
      icon={<IcRoundLogout />}
      onPress={() => void askToSignOut()}
    />
  );
}
