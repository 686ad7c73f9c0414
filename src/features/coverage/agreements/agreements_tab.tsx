import { useQuery } from '@tanstack/react-query';
import IcRoundHandshake from '~icons/ic/round-handshake';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { AgreementCard } from './agreement_card';
import { AgreementProposalDialog } from './agreement_proposal_dialog';
import { agreementsProvider } from './agreements';

/** Between insurers and care providers: without one in force, no invoice can be sent. */
export function AgreementsTab({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const agreements = useQuery(agreementsProvider(organisationId));
  return (
    <PageBody onRefresh={agreements.refetch}>
      <PrimaryButton
        label={pickLocalized('Proposer un accord', 'Propose an agreement')}
        icon={<IcRoundHandshake />}
        onPress={() => void pushView(<AgreementProposalDialog organisationId={organisationId} />, 'dialog')}
      />
      <CoverageContent
        of={agreements}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun accord.', 'No agreement.')}
      >
        {(rows) =>
          rows.map((row) => <AgreementCard key={row.id} agreement={row} organisationId={organisationId} />)
        }
      </CoverageContent>
    </PageBody>
  );
}
