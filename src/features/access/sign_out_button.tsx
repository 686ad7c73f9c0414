import IcRoundLogout from '~icons/ic/round-logout';
import { SessionNotifier } from '../../core/account/session_notifier';
import { withTimeLimit } from '../../core/platform/time_limit';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';

const longestLoading = 5_000;

/** For pages that somebody can't leave in another way yet. The first page holds it, but not what it asks. */
export function SignOutButton() {
  const pickLocalized = usePickLocalized();
  const signOut = async () => {
    const question = await withTimeLimit(import('./ask_to_sign_out'), longestLoading).catch(() => null);
    if (question) return question.askToSignOut();
    // Where even the lock can't be had, the browser asks.
    const text = pickLocalized(
      'Se déconnecter ? Ce qui attend d’être envoyé sera perdu.',
      'Sign out? What still waits to be sent will be lost.',
    );
    if (confirm(text)) await SessionNotifier.signOut();
  };
  return (
    <TextButton
      label={pickLocalized('Se déconnecter', 'Sign out')}
      icon={<IcRoundLogout />}
      onPress={() => void signOut()}
    />
  );
}
