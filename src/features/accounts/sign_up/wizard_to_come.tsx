import { usePickLocalized } from '../../../core/text/language';
import { SimplePage } from '../../../core/ui/simple_page';
import type { SignUpWizardProps } from './sign_up_wizards';

/** Stands in for the wizards that aren't built yet. */
export function WizardToCome({ header }: Pick<SignUpWizardProps, 'header'>) {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized('Inscription', 'Sign up')}>
      {header}
      <p>
        {pickLocalized(
          "Cette inscription arrive dans une prochaine version de l'application.",
          'This sign-up comes with a later version of the application.',
        )}
      </p>
    </SimplePage>
  );
}
