import { currentHolders } from '../core/account/holders';
import { isSending } from '../core/navigation/back_guards';
import { hasKeptOpen } from '../core/navigation/page_stack';
import { hasActiveCall } from '../core/platform/current_call';
import { takeNewVersion } from '../core/platform/late_files';

/**
 * For a tab that stays open for days, as on a ward's computer: it starts again with a newer version while it is locked
 * and nothing goes on in it.
 */
export async function takeNewVersionAlone(): Promise<void> {
  const { isLeftAlone } = await import('../features/access/app_lock/lock_keeper');
  const isBusy = () => hasActiveCall() || hasKeptOpen() || isSending() || currentHolders().isMutating() > 0;
  // Somebody may be typing the PIN.
  await takeNewVersion(() => isLeftAlone() && !isBusy() && !navigator.userActivation?.isActive);
}
