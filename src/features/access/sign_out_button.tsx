import { useEffect } from 'react';
import IcRoundLogout from '~icons/ic/round-logout';
import { SessionNotifier } from '../../core/account/session_notifier';
import { loadOnce } from '../../core/platform/late_files';
import { withTimeLimit } from '../../core/platform/time_limit';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';

const longestLoading = 5_000;

const loadQuestion = loadOnce(() => import('./sign_out_question'));

/** For pages that somebody can't leave in another way yet. The first page holds it, but not what it asks. */
export function SignOutButton() {
  const pickLocalized = usePickLocalized();
  // The network may be gone by the time that somebody presses.
  useEffect(() => void loadQuestion().catch(() => {}), []);
  const signOut = async () => {
    const question = await withTimeLimit(loadQuestion(), longestLoading).catch(() => null);
    if (question) return question.askAndSignOut();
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
