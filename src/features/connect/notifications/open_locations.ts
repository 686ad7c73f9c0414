import {
  currentFullLocation,
  hasKeptOpen,
  pageStack,
  push,
  returnTo,
} from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { pathOf } from '../../../core/navigation/route';

/**
 * Opens what a notification leads to: the list in which it stands, and what it means above. Both lie over what is open,
 * where somebody may be typing; an alert or a call that goes on isn't opened a second time.
 */
export function openLocations([page, above]: readonly PageLocation[]): void {
  const goingOn = pageStack
    .getState()
    .pages.findLast(
      (open) => open.location !== null && pathOf(open.location) === page && hasKeptOpen([open]),
    );
  if (goingOn) returnTo(goingOn.location as PageLocation);
  else if (page && currentFullLocation() !== page) void push(page);
  if (above) void push(above);
}
