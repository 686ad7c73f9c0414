import { useQueryClient } from '@tanstack/react-query';
import type { RecoveryReason, RecoveryRequestRow } from '../../../../contract/access/account_security';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { identityOverviewProvider, isOpenRequest } from './identity_overview';

/** Asks an agent to give the person an account back that she can't open any more. */
export const requestAccountRecovery = (reason: RecoveryReason): Promise<void> =>
  pushView<void>(<AccountRecoveryDialog reason={reason} />, 'dialog');

export const cancelAccountRecovery = ({ id }: RecoveryRequestRow): Promise<null> =>
  callAppRpc('cancel_account_recovery', { p_id: id });

const questions = [
  {
    kind: 'note',
    text: [
      "Un agent Tuvela vérifie votre identité avant tout rattachement. Vous ne verrez aucune information de l'autre compte avant cette vérification.",
      'A Tuvela agent checks your identity before anything is linked. You will not see any detail of the other account before this check.',
    ],
  },
  {
    kind: 'text',
    name: 'message',
    label: ['Votre message', 'Your message'],
    hint: [
      "Expliquez brièvement (ancien numéro, date d'inscription…)",
      'Explain briefly (former number, sign-up date…)',
    ],
    lines: 3,
    most: 500,
  },
] as const satisfies Questions;

function AccountRecoveryDialog({ reason }: { reason: RecoveryReason }) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="account_recovery"
      about={reason}
      title={pickLocalized('Récupérer mon compte', 'Recover my account')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={questions}
      save={async ({ message }, { createOnce }) => {
        await createOnce(
          {
            list: identityOverviewProvider,
            rowsOf: ({ recovery_requests }) => recovery_requests ?? [],
            // There is never more than one open request, whatever its message.
            isSame: isOpenRequest,
            create: (p_message) => callAppRpc('request_account_recovery', { p_reason: reason, p_message }),
          },
          message,
        );
        void holders.invalidateQueries(identityOverviewProvider);
        showMessageSnack(
          pickLocalized(
            "Demande envoyée : un agent va l'examiner.",
            'Request sent: an agent will review it.',
          ),
        );
      }}
    />
  );
}
