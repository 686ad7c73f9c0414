import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineAccountBalanceWallet from '~icons/ic/outline-account-balance-wallet';
import IcOutlineDomain from '~icons/ic/outline-domain';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { managedFacilitiesProvider } from '../../core/account/managed_facilities';
import {
  hasProfessionalSpace,
  type WorkspaceAccess,
  workspaceAccessProvider,
} from '../../core/account/workspace_access';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { ListRow } from '../../core/ui/lists/list_row';
import { RowColumns } from '../../core/ui/lists/row_columns';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SecondFactorRow } from '../../core/ui/pages/second_factor_row';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { organisationPages, professionalSpaceEntries } from './professional_space_entries';

/** The way to everything that somebody does as a professional. */
export function ProfessionalSpaceScreen() {
  const pickLocalized = usePickLocalized();
  const access = useQuery(workspaceAccessProvider);
  const holders = useQueryClient();
  return (
    <SimplePage
      title={pickLocalized('Espace professionnel', 'Professional space')}
      action={{
        label: pickLocalized('Solde', 'Balance'),
        icon: <IcOutlineAccountBalanceWallet />,
        onPress: () => push('/payments/balance'),
      }}
      onRefresh={() => Promise.all([access.refetch(), holders.refetchQueries(managedFacilitiesProvider)])}
      wide
    >
      <AsyncContent of={access}>{(loaded) => <Entries access={loaded} />}</AsyncContent>
    </SimplePage>
  );
}

/** For who manages a facility; she needs no second factor for it. */
function ManagedFacilities() {
  const pickLocalized = usePickLocalized();
  const facilities = useQuery(managedFacilitiesProvider);
  // While nobody knows, the console itself says why.
  const isOffered = facilities.isError || Boolean(facilities.data?.length);
  return (
    isOffered && (
      <>
        <ListRow
          leading={<IcOutlineDomain />}
          title={pickLocalized("Gestion de l'établissement", 'Facility management')}
          subtitle={facilities.data?.map(({ name }) => name).join(' • ')}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => push('/facility')}
        />
        <ListRow
          leading={<IcOutlineVerifiedUser />}
          title={pickLocalized('Couverture santé', 'Health coverage')}
          subtitle={pickLocalized('Vérification, factures, accords', 'Checks, invoices, agreements')}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => push('/coverage')}
        />
      </>
    )
  );
}

/** What an ambulance service and an insurer do has a page of its own. */
function PagesOfOrganisations({ organisations }: Pick<WorkspaceAccess, 'organisations'>) {
  const text = useWording();
  return organisationPages
    .map((page) => ({ ...page, at: organisations.filter(({ type }) => page.types.includes(type)) }))
    .filter(({ at }) => at.length > 0)
    .map(({ icon, title, opens, at }) => (
      <ListRow
        key={opens}
        leading={icon}
        title={text(title)}
        subtitle={at.map(({ name }) => name).join(' • ')}
        trailing={<IcRoundChevronRight aria-hidden="true" />}
        onPress={() => push(opens)}
      />
    ));
}

function Entries({ access }: { access: WorkspaceAccess }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  if (!hasProfessionalSpace(access)) {
    return (
      <p>
        {pickLocalized(
          "L'espace professionnel s'ouvre après la vérification de votre profil professionnel.",
          'The professional space opens once your professional profile is verified.',
        )}
      </p>
    );
  }
  return (
    <>
      <SecondFactorRow />
      <RowColumns>
        {professionalSpaceEntries(access).map(({ icon, title, subtitle, opens }) => (
          <ListRow
            key={opens}
            leading={icon}
            title={text(title)}
            subtitle={text(subtitle)}
            trailing={<IcRoundChevronRight aria-hidden="true" />}
            disabled={!access.mfaOk}
            onPress={() => push(opens)}
          />
        ))}
        <PagesOfOrganisations organisations={access.organisations} />
        {access.organisations.length > 0 && <ManagedFacilities />}
      </RowColumns>
    </>
  );
}
