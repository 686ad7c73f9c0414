import { push, returnTo } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';

/** Opens what a notification leads to: the list in which it stands, and what it means above. */
export function openLocations([page, above]: readonly PageLocation[]): void {
  if (page) returnTo(page);
  if (above) void push(above);
}
