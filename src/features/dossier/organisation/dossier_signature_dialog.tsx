import { shortestNote } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';

/** Lets the manager sign for what an organisation has told; true once it is signed. */
export const askForSignature = async (organisationId: string): Promise<boolean> =>
  (await pushView<true>(<DossierSignatureDialog organisationId={organisationId} />, 'dialog')) === true;

const questions = [
  {
    kind: 'text',
    name: 'manager',
    label: ['Nom complet du gérant (signature)', "Manager's full name (signature)"],
  },
  { kind: 'text', name: 'position', label: ['Fonction', 'Position'] },
  {
    kind: 'consent',
    name: 'isCertified',
    label: [
      "Je certifie l'exactitude des informations et des documents fournis.",
      'I certify that the information and documents provided are accurate.',
    ],
  },
] as const satisfies Questions;

function DossierSignatureDialog({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="signature"
      about={organisationId}
      title="Signature"
      saveLabel={pickLocalized('Signer', 'Sign')}
      questions={questions}
      isReady={({ manager, isCertified }) => isCertified && manager.length >= shortestNote}
      save={async ({ manager, position }) => {
        await callAppRpc('sign_organization_application', {
          p_org: organisationId,
          p_signatory_name: manager,
          p_function: position || 'Gérant',
        });
      }}
    />
  );
}
