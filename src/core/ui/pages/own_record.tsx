import type { ReactNode } from 'react';
import { useOnboardingState } from '../../account/onboarding';
import { push } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { TonalButton } from '../buttons/tonal_button';
import { EmptyNote } from './empty_note';

/** What needs the signed-in person's own medical record; an account that has none finds the way to one there. */
export function OwnRecord({ children }: { children?: ReactNode }) {
  const pickLocalized = usePickLocalized();
  if (useOnboardingState()?.patientId !== null) return children;
  return (
    <EmptyNote>
      {pickLocalized("Ce compte n'a pas de dossier médical.", 'This account has no medical record.')}
      <TonalButton
        label={pickLocalized('Ouvrir un dossier', 'Open a record')}
        onPress={() => push('/onboarding/profile')}
      />
    </EmptyNote>
  );
}
