import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundHandshake from '~icons/ic/round-handshake';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { AgreementCard } from './agreement_card';
import { AgreementProposalDialog } from './agreement_proposal_dialog';
import { agreementsProvider } from './agreements';
import { rememberSeenEnds } from './ended_agreements';

/** Between insurers and care providers: without one in force, no invoice can be sent. */
export function AgreementsTab({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const agreements = useQuery(agreementsProvider(organisationId));
  const { data } = agreements;
  useEffect(() => {
    if (data) void rememberSeenEnds(data);
  }, [data]);
  const openAgreementProposal = () =>
    void pushView(<AgreementProposalDialog organisationId={organisationId} />, 'dialog');
  return (
    <PageBody onRefresh={agreements.refetch} wide>
      <PrimaryButton
        label={pickLocalized('Proposer un accord', 'Propose an agreement')}
        icon={<IcRoundHandshake />}
        onPress={openAgreementProposal}
      />
      <CoverageContent
        of={agreements}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun accord.', 'No agreement.')}
        emptyHint={pickLocalized(
          "Un accord signé par les deux parties permet de facturer les soins à l'organisme.",
          'An agreement signed by both parties lets care be billed to the insurer.',
        )}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((row) => (
              <AgreementCard key={row.id} agreement={row} organisationId={organisationId} />
            ))}
          </CardColumns>
        )}
      </CoverageContent>
    </PageBody>
  );
}
