import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import type { PayeeDocumentRow } from '../../../../contract/payments';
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

/** What is asked for under that code, of herself or of the organisation that she speaks for. */
async function findRequirement(holders: QueryClient, code: string, payee: string | null) {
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
  const matching = asked.filter(({ requirement }) => requirement.code === code);
  const found = matching.find(({ legal_name }) => legal_name === payee) ?? matching[0];
  if (!found) throw new Error(`Nobody asks for ${code}`);
  return found;
}

interface ReplaceDocumentButtonProps extends Pick<PayeeDocumentRow, 'code' | 'side'> {
  /** Whose dossier it is in. */
  payee: string | null;
}

/** Sends another document in place of one that was refused. */
export function ReplaceDocumentButton({ code, side, payee }: ReplaceDocumentButtonProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { mutate: replaceDocument, isPending } = useMutation({
    mutationFn: () => findRequirement(holders, code, payee),
    onError: showErrorSnack,
    async onSuccess(found) {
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
  return (
    <TextButton
      label={pickLocalized('Remplacer', 'Replace')}
      busy={isPending}
      // Only an identity document has sides; it is sent where that is proved.
      onPress={() => (side ? push('/identity/submit') : replaceDocument())}
    />
  );
}
