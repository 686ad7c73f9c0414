import {
  currentFullLocation,
  hasKeptOpen,
  pageStack,
  push,
  returnTo,
} from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';

/**
 * Opens what a notification leads to: the list in which it stands, and what it means above. Both lie over what is open,
 * where somebody may be typing; an alert or a call that goes on isn't opened a second time.
 */
export function openLocations([page, above]: readonly PageLocation[]): void {
  if (page && hasKeptOpen(pageStack.getState().pages.filter(({ location }) => location === page)))
    returnTo(page);
  else if (page && currentFullLocation() !== page) void push(page);
  if (above) void push(above);
}
