import { SessionNotifier } from '../../core/account/session_notifier';
import type { KeptName } from '../../core/platform/kept_names';
import { isOffline } from '../../core/platform/network';
import { readSecure } from '../../core/platform/secure_storage';
import type { PickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';

/** What waits there has reached nobody yet, and goes with a sign-out. */
const outboxes: KeptName[] = [
  'tuvela.connect_outbox.v1',
  'tuvela.photo_outbox.v1',
  'tuvela.measurement_outbox.v1',
];

async function hasUnsent(): Promise<boolean> {
  const waiting = await Promise.all(outboxes.map((name) => readSecure(name).catch(() => null)));
  return waiting.some((entries) => entries && entries !== '[]');
}

/** Signs out, and asks before where that would cost the person something. */
export async function askToSignOut(pickLocalized: PickLocalized): Promise<void> {
  const unsent =
    (await hasUnsent()) &&
    pickLocalized(
      "Ce que vous avez envoyé sans réseau n'est pas encore parti : il sera effacé de ce téléphone.",
      "What you sent without a network hasn't left yet: it will be removed from this phone.",
    );
  const shutOut =
    isOffline() &&
    pickLocalized(
      "Vous ne pourrez vous reconnecter qu'une fois le réseau revenu.",
      "You won't be able to sign in again until the network is back.",
    );
  const costs = [unsent, shutOut].filter(Boolean).join(' ');
  const label = pickLocalized('Se déconnecter', 'Sign out');
  const title = pickLocalized('Se déconnecter ?', 'Sign out?');
  if (costs && !(await confirmAction({ title, text: costs, confirmLabel: label, danger: true }))) return;
  await SessionNotifier.signOut();
}
