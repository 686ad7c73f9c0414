import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { SignOutButton } from './sign_out_button';

interface FailedStartProps {
  message: string;
  onRetry: () => void;
}

/** What somebody can do who is signed in but can't get any further. */
export function FailedStart({ message, onRetry }: FailedStartProps) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p role="alert">{message}</p>
      <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />
      <SignOutButton />
    </>
  );
}
