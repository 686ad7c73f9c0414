import { rootLocations, tabRoots } from '../../navigation/back';
import { pathOf } from '../../navigation/route';

/** Whether a page shows a back action; `below` says how many pages it lies on. */
export function hasBackAction(location: string, below: number): boolean {
  const path = pathOf(location);
  return below > 0 || !(rootLocations.has(path) || tabRoots.has(path));
}

const mostActions = 2;

/** Whether a page offers the way home beside the actions of its own. */
export function shouldShowHomeAction(location: string, actions: number): boolean {
  const path = pathOf(location);
  if (actions > mostActions || rootLocations.has(path) || tabRoots.has(path)) return false;
  if (path.startsWith('/sign-up') || path.startsWith('/call')) return false;
  return path.split('/').filter(Boolean).length >= 2;
}
