import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import type { RequiredDocumentRow } from '../../../../contract/dossier/documents';
import { push, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import {
  myProfessionalApplicationProvider,
  organisationApplicationsProvider,
} from '../../dossier/applications';
import { ComplianceDocumentSheet } from '../../dossier/documents/compliance_document_sheet';
import { payeeFinancialsProvider } from './payee_financials';

interface SendDocumentButtonProps {
  label: string;
  /** Whose dossier it is for. */
  payee: string | null;
  /** Tells the document among all that are asked for. */
  isMeant: (requirement: RequiredDocumentRow) => boolean;
}

/** What is asked for, of herself or of the organisation that she speaks for. */
async function findRequirement(
  holders: QueryClient,
  { payee, isMeant }: Omit<SendDocumentButtonProps, 'label'>,
) {
  const [own, organisations] = await Promise.all([
    holders.fetchQuery(myProfessionalApplicationProvider),
    holders.fetchQuery(organisationApplicationsProvider),
  ]);
  const asked = [
    ...organisations.map(({ org_id, legal_name, documents }) => ({ org_id, legal_name, documents })),
    { org_id: null, legal_name: null, documents: own.documents },
  ].flatMap(({ org_id: organisationId, legal_name, documents }) =>
    (documents ?? []).map((requirement) => ({ requirement, organisationId, legal_name })),
  );
  const matching = asked.filter(({ requirement }) => isMeant(requirement));
  return matching.find(({ legal_name }) => legal_name === (payee ?? null)) ?? matching[0];
}

/** Sends a document that is missing, or another one in place of what was refused. */
export function SendDocumentButton({ label, ...wanted }: SendDocumentButtonProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { mutate: send, isPending } = useMutation({
    mutationFn: async () => (await findRequirement(holders, wanted)) ?? null,
    onError: showErrorSnack,
    async onSuccess(found) {
      if (!found) return push('/application');
      if (!(await pushView<true>(<ComplianceDocumentSheet {...found} />, 'sheet'))) return;
      void holders.invalidateQueries(payeeFinancialsProvider);
      showMessageSnack(
        pickLocalized(
          'Pièce reçue. Tuvela la vérifie, puis Kelapo.',
          'Document received. Tuvela checks it, then Kelapo.',
        ),
      );
    },
  });
  return <TextButton label={label} busy={isPending} onPress={() => send()} />;
}
