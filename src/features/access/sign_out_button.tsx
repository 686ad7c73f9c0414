import { useState } from 'react';
import IcRoundLogout from '~icons/ic/round-logout';
import { SessionNotifier } from '../../core/account/session_notifier';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';

/** For pages that somebody can't leave in another way yet. */
export function SignOutButton() {
  const pickLocalized = usePickLocalized();
  const [isLeaving, setLeaving] = useState(false);
  return (
    <TextButton
      label={pickLocalized('Se déconnecter', 'Sign out')}
      icon={<IcRoundLogout />}
      busy={isLeaving}
      onPress={() => {
        setLeaving(true);
        void SessionNotifier.signOut();
      }}
    />
  );
}
