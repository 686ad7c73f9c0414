import { touchSessionOnResume } from '../core/account/session';
import { onResume } from '../core/platform/app_lifecycle';

/** What runs as long as the application does, whatever page is open. */
export function startRootServices(): void {
  onResume(touchSessionOnResume);
}
