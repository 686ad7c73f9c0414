import { goTo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { ResendConfirmation } from './resend_confirmation';

/** What somebody can do whose mail with the link hasn't come: ask for another one, or for one to the right address. */
export function UnconfirmedAddress({ email }: { email: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <ResendConfirmation email={email} />
      <TextButton
        label={pickLocalized("Corriger l'adresse", 'Correct the address')}
        onPress={() => goTo('/sign-up/form', email)}
      />
    </>
  );
}
