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
          "Réservé au compte d'une assurance ou d'une mutuelle.",
          'Reserved to the account of an insurer or a mutual.',
        )}
      </EmptyNote>
    </SimplePage>
  );
}
