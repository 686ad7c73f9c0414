import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { RecoveryReason, RecoveryRequestRow } from '../../../../contract/access/account_security';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce } from '../../../core/backend/create_once';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { TextField } from '../../../core/ui/fields/text_field';
import { identityOverviewProvider, isOpenRequest } from './identity_overview';

/** Asks an agent to give the person an account back that she can't open any more. */
export const requestAccountRecovery = (reason: RecoveryReason): Promise<void> =>
  pushView<void>(<AccountRecoveryDialog reason={reason} />, 'dialog');

export const cancelAccountRecovery = ({ id }: RecoveryRequestRow): Promise<null> =>
  callAppRpc('cancel_account_recovery', { p_id: id });

function AccountRecoveryDialog({ reason }: { reason: RecoveryReason }) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const [message, setMessage] = useState('');

  const [requestOnce] = useState(() =>
    createOnce({
      holders,
      list: identityOverviewProvider,
      rowsOf: ({ recovery_requests }) => recovery_requests ?? [],
      // There is never more than one open request, whatever its message.
      isSame: isOpenRequest,
      create: (p_message: string) => callAppRpc('request_account_recovery', { p_reason: reason, p_message }),
    }),
  );

  async function send() {
    await requestOnce(message);
    void holders.invalidateQueries(identityOverviewProvider);
    showMessageSnack(
      pickLocalized("Demande envoyée : un agent va l'examiner.", 'Request sent: an agent will review it.'),
    );
  }

  return (
    <SavingDialog
      title={pickLocalized('Récupérer mon compte', 'Recover my account')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      save={send}
    >
      <p>
        {pickLocalized(
          "Un agent Tuvela vérifie votre identité avant tout rattachement. Vous ne verrez aucune information de l'autre compte avant cette vérification.",
          'A Tuvela agent checks your identity before anything is linked. You will not see any detail of the other account before this check.',
        )}
      </p>
      <TextField
        label={pickLocalized('Votre message', 'Your message')}
        isLabelHidden
        hint={pickLocalized(
          "Expliquez brièvement (ancien numéro, date d'inscription…)",
          'Explain briefly (former number, sign-up date…)',
        )}
        multiline
        rows={3}
        maxLength={500}
        value={message}
        onChange={setMessage}
      />
    </SavingDialog>
  );
}
