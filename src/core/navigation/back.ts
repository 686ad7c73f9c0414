import type { PagePath } from './paths';
import { collectRoutePaths, matchLocation, pathOf, type Route } from './route';

/** Showing one of these forgets where the person was before. */
const historyResetLocations = new Set<string>([
  '/loading',
  '/sign-in',
  '/welcome',
  '/session-conflict',
] satisfies PagePath[]);
/** Going back from one of these leaves the application. */
export const rootLocations = new Set(['/', ...historyResetLocations]);
export const tabRoots = new Set<string>(['/appointments', '/connect', '/profile'] satisfies PagePath[]);

const longestHistory = 40;

/** Where a person stands, as far as going back is concerned. */
export interface Place {
  /** The open pages from bottom to top, by location; null for what has none, such as a dialog. */
  pages: readonly (string | null)[];
  /** Which of its steps each of them shows, counted from 0; most pages have no other. */
  steps: readonly number[];
  /** The visited locations, the current one last. */
  history: readonly string[];
}

export const currentLocation = (pages: Place['pages']): string =>
  pages.findLast((location) => location != null) ?? '/';

/** The history after a move forward. */
export function recordNavigation(history: readonly string[], location: string): readonly string[] {
  if (historyResetLocations.has(pathOf(location))) return [];
  if (history.at(-2) === location) return history.slice(0, -1);
  if (history.at(-1) === location) return history;
  return [...history, location].slice(-longestHistory);
}

/** The history after a step back: it never grows, so that back always leads out in the end. */
function recordStepBack(history: readonly string[], location: string): readonly string[] {
  if (historyResetLocations.has(pathOf(location))) return [];
  const before = history.slice(0, -1);
  return before.at(-1) === location ? before : [...before, location];
}

/** The location one level up, or null at the top. */
export function parentLocationOf(routes: readonly Route[], path: string): string | null {
  if (path === '' || rootLocations.has(path)) return null;
  if (tabRoots.has(path)) return '/';
  if (path.startsWith('/sign-up/')) return '/sign-up';
  if (path === '/sign-up') return '/welcome';
  const known = collectRoutePaths(routes);
  const parts = path.split('/').filter(Boolean);
  while (parts.length > 1) {
    parts.pop();
    const candidate = `/${parts.join('/')}`;
    if (known.has(candidate)) return candidate;
  }
  return '/';
}

/** Where one step back leads from here, or null when it leaves the application. */
export function stepBack(routes: readonly Route[], place: Place): Place | null {
  const { pages, steps, history } = place;
  const stepsBelow = steps.slice(0, pages.length - 1);
  const shownStep = steps[pages.length - 1] ?? 0;
  if (shownStep > 0) return { pages, steps: [...stepsBelow, shownStep - 1], history };
  if (pages.length > 1) {
    const left = pages.slice(0, -1);
    const isLocated = pages.at(-1) !== null;
    return {
      pages: left,
      steps: stepsBelow,
      history: isLocated ? recordStepBack(history, currentLocation(left)) : history,
    };
  }
  const path = pathOf(currentLocation(pages));
  if (rootLocations.has(path)) return null;
  const target = history.at(-2) ?? parentLocationOf(routes, path);
  if (target == null) return null;
  const opened = matchLocation(routes, target).map((match) => match.location);
  return {
    pages: opened.length > 0 ? opened : [target],
    steps: [],
    history: recordStepBack(history, target),
  };
}

/** How often a person can go back before the application is left. */
export function countStepsBack(routes: readonly Route[], place: Place): number {
  let steps = 0;
  for (let at = stepBack(routes, place); at && steps < longestHistory; at = stepBack(routes, at)) steps += 1;
  return steps;
}
