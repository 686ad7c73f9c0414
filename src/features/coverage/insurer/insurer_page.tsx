import { useOnboardingState } from '../../../core/account/onboarding';
import { usePickLocalized } from '../../../core/text/language';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { InsurerSpacePage } from './insurer_space_page';

/** The space of the signed-in account's own organisation. */
export function InsurerPage() {
  const pickLocalized = usePickLocalized();
  const account = useOnboardingState();
  if (account?.orgId && account.accountKind === 'INSURANCE') {
    return <InsurerSpacePage organisationId={account.orgId} />;
  }
  return (
    <SimplePage title={pickLocalized('Espace assureur', 'Insurer space')}>
      <EmptyNote>
        {pickLocalized(
          "Réservé aux membres d'un organisme de couverture ou d'un établissement de soins.",
          'Reserved to members of an insurer or a care facility.',
        )}
      </EmptyNote>
    </SimplePage>
  );
}
