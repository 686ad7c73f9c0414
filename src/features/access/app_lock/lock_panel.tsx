import { appLock } from './app_lock';
import { PinSetupPanel } from './pin_setup_panel';
import { UnlockPanel } from './unlock_panel';

export { keepAppLock } from './lock_keeper';

export function LockPanel() {
  switch (appLock((lock) => lock.lockState)) {
    case 'setup':
      return <PinSetupPanel />;
    case 'locked':
      return <UnlockPanel />;
    default:
      return null;
  }
}
