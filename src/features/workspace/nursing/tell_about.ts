import { userIdOrNull } from '../../../core/backend/stored_session';
import { isPageOnTop, type OpenPage } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';

/**
 * Tells what has become of a patient's notes, also to a nurse who has left the page: above the page of another patient
 * the name goes along. Whoever has signed in meanwhile learns nothing.
 */
export function tellAbout(label: string, page: OpenPage) {
  const userId = userIdOrNull();
  return (message: string, { onlyWhoLeft = false } = {}): void => {
    const isHere = isPageOnTop(page);
    if (userIdOrNull() !== userId || (onlyWhoLeft && isHere)) return;
    showMessageSnack(isHere ? message : `${label} • ${message}`);
  };
}
