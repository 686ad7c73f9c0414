import { useState } from 'react';
import { callAppRpc } from '../../../core/backend/backend';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { TextField } from '../../../core/ui/fields/text_field';

const shortestName = 3;

/** Lets the manager sign for what an organisation has told; true once it is signed. */
export const askForSignature = async (organisationId: string): Promise<boolean> =>
  (await pushView<true>(<DossierSignatureDialog organisationId={organisationId} />, 'dialog')) === true;

function DossierSignatureDialog({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const [name, setName] = useState('');
  const [position, setPosition] = useState('');
  const [isCertified, setCertified] = useState(false);
  return (
    <SavingDialog
      title="Signature"
      saveLabel={pickLocalized('Signer', 'Sign')}
      disabled={!isCertified || name.trim().length < shortestName}
      save={async () => {
        await callAppRpc('sign_organization_application', {
          p_org: organisationId,
          p_signatory_name: name.trim(),
          p_function: position.trim() || 'Gérant',
        });
      }}
    >
      <TextField
        label={pickLocalized('Nom complet du gérant (signature)', "Manager's full name (signature)")}
        value={name}
        onChange={setName}
      />
      <TextField label={pickLocalized('Fonction', 'Position')} value={position} onChange={setPosition} />
      <CheckRow
        label={pickLocalized(
          "Je certifie l'exactitude des informations et des documents fournis.",
          'I certify that the information and documents provided are accurate.',
        )}
        checked={isCertified}
        onChange={setCertified}
      />
    </SavingDialog>
  );
}
