import { useQuery } from '@tanstack/react-query';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { identityOverviewStatusLabel } from './account_labels';
import { ContactSections } from './contact_sections';
import { type IdentityOverview, identityOverviewProvider } from './identity_overview';
import { PersonSections } from './person_sections';
import { AgentQuestion, PossibleAccountCard, RecoverySection } from './recovery_sections';

/** Everything that ties the account to one real person, and the ways back to an account that was lost. */
export function AccountSecurityPage() {
  const pickLocalized = usePickLocalized();
  const overview = useQuery(identityOverviewProvider);
  return (
    <SimplePage
      title={pickLocalized('Identité et sécurité du compte', 'Identity and account security')}
      onRefresh={() => overview.refetch()}
    >
      <AsyncContent of={overview}>
        {(known) => (
          <>
            <AgentQuestion overview={known} reason="OTHER" />
            <IdentityCard overview={known} />
            <PossibleAccountCard overview={known} />
            <ContactSections overview={known} />
            <PersonSections overview={known} />
            <RecoverySection overview={known} />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function IdentityCard({ overview }: { overview: IdentityOverview }) {
  const pickLocalized = usePickLocalized();
  const { status, person_code } = overview;
  const isVerified = status === 'VERIFIED';
  return (
    <ListRow
      tone={isVerified ? 'teal' : 'blue'}
      leading={isVerified ? <IcRoundVerifiedUser /> : <IcOutlineBadge />}
      title={pickLocalized('Mon identité Tuvela', 'My Tuvela identity')}
      subtitle={`${person_code ?? '—'}\n${identityOverviewStatusLabel(pickLocalized, status ?? 'UNVERIFIED')}`}
    />
  );
}
