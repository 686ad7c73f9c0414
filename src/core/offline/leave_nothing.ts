import { unregisterPush } from '../platform/push_subscription';
import { deleteAllSecure } from '../platform/secure_storage';
import { closeNotification } from '../platform/shown_notifications';
import { withTimeLimit } from '../platform/time_limit';
import { forgetAllKeptForPage } from '../push/kept_for_page';
import { announceChange } from './changes';
import { wipeEncryptedFileStore } from './encrypted_file_store';
import { keptNames } from './kept_names';

const longestUnsubscribing = 4_000;

/** With what was put aside because nobody could read it. */
async function remove(name: string): Promise<void> {
  await deleteAllSecure(name);
  announceChange(name);
}

/** Removes what the person leaves on this phone; one failure doesn't keep the rest from going. */
export async function leaveNothing(): Promise<void> {
  const names = Object.entries(keptNames).filter(([, atSignOut]) => atSignOut === 'removed');
  await Promise.allSettled([
    withTimeLimit(unregisterPush(), longestUnsubscribing),
    closeNotification(),
    forgetAllKeptForPage(),
    wipeEncryptedFileStore(),
    ...names.map(([name]) => remove(name)),
  ]);
}
