import { useState } from 'react';
import { currentHolders } from '../../core/account/holders';
import { SessionNotifier } from '../../core/account/session_notifier';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { callAppRpc } from '../../core/backend/backend';
import { useReadOnce } from '../../core/form/use_read_once';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { isAnythingWaiting, sendWaiting } from '../../core/offline/waiting';
import { withTimeLimit } from '../../core/platform/time_limit';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { Spinner } from '../../core/ui/pages/spinner';
import { isPatient, readSignOutCosts } from './sign_out_costs';

const longestLastTry = 5_000;

/** Tries once more to send what waits, and says what a sign-out costs then; without a word if it costs nothing. */
function SignOutQuestion() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [isSending, setSending] = useState(false);
  const costs = useReadOnce(async () => {
    try {
      if (await isAnythingWaiting()) {
        setSending(true);
        await withTimeLimit(sendWaiting(), longestLastTry).catch(() => {});
      }
      const found = await readSignOutCosts();
      if (found.length === 0) page.close(true);
      return found;
    } catch {
      // Whoever can't be told leaves all the same.
      return [];
    }
  });
  return (
    <DialogFrame
      title={pickLocalized('Se déconnecter ?', 'Sign out?')}
      actions={
        <>
          <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={() => page.close()} />
          <PrimaryButton
            label={pickLocalized('Se déconnecter', 'Sign out')}
            danger
            disabled={!costs}
            onPress={() => page.close(true)}
          />
        </>
      }
    >
      {isSending && !costs && (
        <Spinner label={pickLocalized('Envoi de ce qui attend encore…', 'Sending what still waits…')} />
      )}
      {costs?.map((cost) => (
        <p key={text(cost)}>{text(cost)}</p>
      ))}
    </DialogFrame>
  );
}

const costsNothing = async (): Promise<boolean> =>
  !(await isAnythingWaiting()) && (await readSignOutCosts()).length === 0;

/** In milliseconds. */
const longestStandDown = 3_000;

/** Nobody waits for the answer of a responder whose phone hears of no emergency any more. */
async function standDown(): Promise<void> {
  if (isPatient()) return;
  const { responderAvailable } = await currentHolders().ensureQueryData(workspaceAccessProvider);
  const params = { p_available: false, p_lat: null, p_lon: null, p_share_location: false };
  if (responderAvailable) await callAppRpc('set_responder_availability', params);
}

/** Signs out, and asks first where that would cost something. */
export async function askAndSignOut(): Promise<void> {
  const isSure =
    (await costsNothing().catch(() => false)) || (await pushView<true>(<SignOutQuestion />, 'dialog'));
  if (isSure !== true) return;
  await withTimeLimit(standDown(), longestStandDown).catch(() => {});
  await SessionNotifier.signOut();
}
