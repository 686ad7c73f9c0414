import { useState } from 'react';
import { usePage } from '../../core/navigation/page_context';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { CheckRow } from '../../core/ui/fields/check_row';
import { TextField } from '../../core/ui/fields/text_field';

export interface DossierSignature {
  name: string;
  position: string;
}

const shortestName = 3;

/** The manager signs for what an organisation has told; closes with the signature. */
export function DossierSignatureDialog() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [name, setName] = useState('');
  const [position, setPosition] = useState('');
  const [isCertified, setCertified] = useState(false);
  const sign = () =>
    page.close({ name: name.trim(), position: position.trim() || 'Gérant' } satisfies DossierSignature);
  return (
    <DialogFrame
      title="Signature"
      actions={
        <>
          <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={() => page.close()} />
          <PrimaryButton
            label={pickLocalized('Signer', 'Sign')}
            disabled={!isCertified || name.trim().length < shortestName}
            onPress={sign}
          />
        </>
      }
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
    </DialogFrame>
  );
}
