import { useState } from 'react';
import { SessionNotifier } from '../../core/account/session';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/primary_button';
import { TextButton } from '../../core/ui/text_button';

interface FailedStartProps {
  message: string;
  onRetry: () => void;
}

/** What somebody can do who is signed in but can't get any further. */
export function FailedStart({ message, onRetry }: FailedStartProps) {
  const pickLocalized = usePickLocalized();
  const [isLeaving, setLeaving] = useState(false);
  return (
    <>
      <p role="alert">{message}</p>
      <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />
      <TextButton
        label={pickLocalized('Se déconnecter', 'Sign out')}
        busy={isLeaving}
        onPress={() => {
          setLeaving(true);
          void SessionNotifier.signOut();
        }}
      />
    </>
  );
}
