import { goTo } from '../core/navigation/page_stack';
import { usePickLocalized } from '../core/text/language';
import { PrimaryButton } from '../core/ui/buttons/primary_button';
import { SimplePage } from '../core/ui/pages/simple_page';

export function UnknownPage() {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized('Page introuvable', 'Page not found')}>
      <p>
        {pickLocalized(
          "Cette adresse ne mène nulle part dans l'application.",
          'This address leads nowhere in the app.',
        )}
      </p>
      <PrimaryButton
        label={pickLocalized("Aller à l'accueil", 'Go to the home page')}
        onPress={() => goTo('/')}
      />
    </SimplePage>
  );
}
