import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundAddModerator from '~icons/ic/round-add-moderator';
import IcRoundEditNote from '~icons/ic/round-edit-note';
import IcRoundLink from '~icons/ic/round-link';
import IcRoundQrCode2 from '~icons/ic/round-qr-code-2';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, push, pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { CareAuthorisations, Claims } from './answered_requests';
import { ExternalCoverageSheet } from './external_coverage_sheet';
import { type InsuranceOverview, insuranceOverviewProvider, rereadCoverage } from './insurance_overview';
import { LinkMembershipSheet } from './link_membership_sheet';
import { ExternalCoverageCard, MembershipCard } from './membership_cards';

/** Everything that covers a member, and the ways to be covered; `told` is what a notification has led to. */
export function MyInsurancePage({ told }: { told: string | null }) {
  const pickLocalized = usePickLocalized();
  const overview = useQuery(insuranceOverviewProvider);
  return (
    <SimplePage
      title={pickLocalized('Mon assurance', 'My insurance')}
      icons={
        <IconButton
          label={pickLocalized('Mes cartes et ma couverture', 'My cards and coverage')}
          icon={<IcRoundQrCode2 />}
          onPress={() => void push('/my-coverage')}
        />
      }
      onRefresh={overview.refetch}
    >
      <OwnRecord>
        <AsyncContent of={overview}>
          {({ memberships, externalCoverages, claims }) => (
            <>
              <WaysToBeCovered />
              <Memberships memberships={memberships} />
              <ExternalCoverages coverages={externalCoverages} />
              <Claims {...{ claims, memberships }} isTold={told === 'claims'} />
              <CareAuthorisations isTold={told === 'authorisations'} />
            </>
          )}
        </AsyncContent>
      </OwnRecord>
    </SimplePage>
  );
}

/** Opens one of the two forms, after which the pages about insurance read again. */
function useCoverageForms() {
  const holders = useQueryClient();
  return async (sheet: ReactNode) => {
    await pushView<true>(sheet, 'sheet');
    // Also whoever gives up after a failed try has to see whether it had arrived.
    rereadCoverage(holders);
  };
}

function WaysToBeCovered() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const page = usePage();
  const open = useCoverageForms();
  const chooseExisting = async () => {
    const isOnTuvela = await pushView<boolean>(<ExistingCoverageChoiceSheet />, 'sheet');
    if (isOnTuvela === undefined || !isPageOpen(page)) return;
    await open(isOnTuvela ? <LinkMembershipSheet /> : <ExternalCoverageSheet />);
  };
  return (
    <SectionCard
      icon={<IcRoundAddModerator />}
      title={pickLocalized('Mutuelle ou assurance santé', 'Health insurance or mutual')}
    >
      <PrimaryButton
        label={pickLocalized("M'inscrire à une mutuelle ou assurance", 'Join a mutual or insurance')}
        icon={<IcRoundAddModerator />}
        onPress={async () => {
          await push('/insurance/catalog');
          rereadCoverage(holders);
        }}
      />
      <TonalButton
        label={pickLocalized("J'ai déjà une mutuelle ou assurance", 'I already have a mutual or insurance')}
        icon={<IcRoundVerifiedUser />}
        onPress={() => void chooseExisting()}
      />
    </SectionCard>
  );
}

/** Closes with whether the organisation is on Tuvela. */
function ExistingCoverageChoiceSheet() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={pickLocalized("J'ai déjà une mutuelle ou assurance", 'I already have a mutual or insurance')}
    >
      <ListRow
        leading={<IcRoundLink />}
        title={pickLocalized('Mon organisme est sur Tuvela', 'My organisation is on Tuvela')}
        subtitle={pickLocalized(
          "Relier mon adhésion avec mon numéro d'adhérent",
          'Link my membership with my member number',
        )}
        onPress={() => page.close(true)}
      />
      <ListRow
        leading={<IcRoundEditNote />}
        title={pickLocalized("Mon organisme n'est pas sur Tuvela", 'My organisation is not on Tuvela')}
        subtitle={pickLocalized('Renseigner les informations de ma couverture', 'Enter my coverage details')}
        onPress={() => page.close(false)}
      />
    </DialogFrame>
  );
}

function Memberships({ memberships }: Pick<InsuranceOverview, 'memberships'>) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <SectionTitle title={pickLocalized('Mes adhésions', 'My memberships')} />
      {memberships.length === 0 && (
        <p>{pickLocalized('Aucune assurance ou mutuelle.', 'No insurance or mutual.')}</p>
      )}
      <CardColumns>
        {memberships.map((membership) => (
          <MembershipCard key={membership.id} membership={membership} />
        ))}
      </CardColumns>
    </>
  );
}

function ExternalCoverages({ coverages }: { coverages: InsuranceOverview['externalCoverages'] }) {
  const pickLocalized = usePickLocalized();
  const open = useCoverageForms();
  return (
    <>
      <SectionTitle
        title={pickLocalized('Autre couverture (hors Tuvela)', 'Other coverage (outside Tuvela)')}
      />
      <p>
        {pickLocalized(
          "Votre mutuelle ou assurance n'est pas sur Tuvela ? Renseignez-la : elle apparaît dans votre profil, sans prise en charge automatique.",
          "Your mutual or insurer isn't on Tuvela? Enter it: it shows in your profile, without automatic coverage.",
        )}
      </p>
      {coverages.map((coverage) => (
        <ExternalCoverageCard key={coverage.id} coverage={coverage} />
      ))}
      <TonalButton
        label={pickLocalized('Renseigner une couverture', 'Add a coverage')}
        icon={<IcRoundEditNote />}
        onPress={() => void open(<ExternalCoverageSheet />)}
      />
    </>
  );
}
