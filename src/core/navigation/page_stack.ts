import { createElement, type ReactNode } from 'react';
import { create } from 'zustand';
import { forgetTyping } from '../platform/typed_work';
import { countStepsBack, currentLocation, type Place, recordNavigation, stepBack } from './back';
import { isHeldBack, isSending } from './back_guards';
import { type BrowserHistory, followBrowserHistory } from './browser_history';
import { WithHolders } from './lazy_page';
import type { PageLocation } from './paths';
import { matchLocation, pathOf, type Route, type RouteMatch } from './route';

export type Presentation = 'page' | 'dialog' | 'sheet';

/** One layer of what is open: a page, or a dialog or sheet over it. */
export interface OpenPage {
  readonly key: number;
  readonly presentation: Presentation;
  /** Null for what can't be reached by an address. */
  readonly location: string | null;
  readonly content: ReactNode;
  /** Closes this layer and all above it; nothing happens when it has gone already. */
  close(result?: unknown): void;
  /** Runs when the layer closes for good, not when another one covers it. */
  onClose(ended: () => void): () => void;
}

type AskToLeave = (leave: () => void) => void;

interface StackState {
  pages: readonly OpenPage[];
  /** The step that a page of several steps shows, by the page's key. */
  steps: ReadonlyMap<number, number>;
  history: readonly string[];
  /** The pages that have been on top; the others aren't built yet. */
  shown: ReadonlySet<number>;
}

interface Table {
  routes: readonly Route[];
  /** Where a location really leads, or null when it may be shown. */
  redirect: (path: string) => PageLocation | null;
  /** Stands at a location that the table doesn't hold. */
  unknownPage: (location: string, extra: unknown) => ReactNode;
}

const mostRedirects = 5;

export const pageStack = create<StackState>(() => ({
  pages: [],
  steps: new Map(),
  history: [],
  shown: new Set(),
}));

let table: Table = { routes: [], redirect: () => null, unknownPage: () => null };
let browser: BrowserHistory | null = null;
/** With what asks somebody who would leave the page, if anything does. */
const keptOpen = new Map<OpenPage, AskToLeave | undefined>();
let nextKey = 1;

/** Settles the promise of `push` and whatever waits for the end of the layer. */
const endings = new Map<number, { ended: Set<() => void>; resolve: (result: unknown) => void }>();

function openLayer(
  presentation: Presentation,
  location: string | null,
  content: ReactNode,
  resolve: (result: unknown) => void = () => {},
): OpenPage {
  const key = nextKey++;
  const ended = new Set<() => void>();
  endings.set(key, { ended, resolve });
  return {
    key,
    presentation,
    location,
    content,
    close: (result) => closeLayer(key, result),
    onClose(run) {
      // A layer that has gone already ends what is only now being set.
      if (!endings.has(key)) run();
      else ended.add(run);
      return () => ended.delete(run);
    },
  };
}

function endLayers(gone: readonly OpenPage[], result?: unknown) {
  for (const [index, page] of [...gone].reverse().entries()) {
    const ending = endings.get(page.key);
    endings.delete(page.key);
    forgetTyping(page.key);
    for (const run of ending?.ended ?? []) run();
    ending?.resolve(index === gone.length - 1 ? result : undefined);
  }
}

const placeOf = ({ pages, steps, history }: Omit<StackState, 'shown'>): Place => ({
  pages: pages.map((page) => page.location),
  steps: pages.map((page) => steps.get(page.key) ?? 0),
  history,
});

function show(pages: readonly OpenPage[], history: readonly string[]) {
  const top = pages.findLast((page) => page.presentation === 'page');
  pageStack.setState(({ shown, steps }) => ({
    pages,
    steps: new Map([...steps].filter(([key]) => pages.some((page) => page.key === key))),
    history,
    shown: new Set(pages.filter((page) => page === top || shown.has(page.key)).map((page) => page.key)),
  }));
  settleBrowser();
}

/** False where going back would end at the same page: whoever isn't let in any further leaves the application. */
export function leadsBack(place = placeOf(pageStack.getState())): boolean {
  const next = stepBack(table.routes, place);
  if (!next) return false;
  const isElsewhere = resolveRedirects(currentLocation(next.pages)) !== currentLocation(place.pages);
  return isElsewhere || place.pages.length > 1 || (place.steps[0] ?? 0) > 0;
}

function settleBrowser() {
  const place = placeOf(pageStack.getState());
  const steps = leadsBack(place) ? countStepsBack(table.routes, place) : 0;
  browser?.settle(steps, currentLocation(place.pages));
}

/** Shows a step of a page that has several, such as a wizard. Going back returns to the one before. */
export function showStep(page: OpenPage, step: number): void {
  pageStack.setState(({ steps }) => ({ steps: new Map(steps).set(page.key, step) }));
  settleBrowser();
}

function closeLayer(key: number, result?: unknown) {
  const { pages, steps, history } = pageStack.getState();
  const index = pages.findIndex((page) => page.key === key);
  if (index === -1) return;
  if (index === 0) {
    if (pages.length > 1) return;
    pageStack.setState({ steps: new Map() });
    goBack();
    return;
  }
  let place = placeOf({ pages, steps, history });
  while (place.pages.length > index) place = stepBack(table.routes, place) ?? place;
  const gone = pages.slice(index);
  show(pages.slice(0, index), place.history);
  endLayers(gone, result);
}

function resolveRedirects(location: string): string {
  let target = location;
  for (let count = 0; count < mostRedirects; count += 1) {
    const next = table.redirect(pathOf(target));
    if (next == null || next === target) return target;
    target = next;
  }
  return target;
}

/** Whether a location leads where it says; somebody whose account isn't complete is taken elsewhere. */
export const mayOpen = (location: PageLocation): boolean => resolveRedirects(location) === location;

const buildPage = ({ route, location, params }: RouteMatch, extra: unknown): ReactNode =>
  route.build({ params, query: new URLSearchParams(location.slice(pathOf(location).length)), extra });

/** Replaces what is open by the pages of a location; pages that stay in their place keep their state. */
function open(target: string, extra: unknown, history: readonly string[]) {
  const open = pageStack.getState().pages;
  const matches = matchLocation(table.routes, target);
  const kept: OpenPage[] = [];
  for (const [index, match] of matches.entries()) {
    const page = open[index];
    const isRebuilt = extra !== undefined && index === matches.length - 1;
    if (page?.location !== match.location || isRebuilt) break;
    kept.push(page);
  }
  const added = matches
    .slice(kept.length)
    .map((match, index, all) =>
      openLayer('page', match.location, buildPage(match, index === all.length - 1 ? extra : undefined)),
    );
  if (matches.length === 0 && open.length === 1 && open[0]?.location === target) return;
  if (matches.length === 0) added.push(openLayer('page', target, table.unknownPage(target, extra)));
  const gone = open.slice(kept.length);
  show([...kept, ...added], history);
  endLayers(gone);
}

/** Replaces the page stack by the pages of a location. */
export const goTo = (location: PageLocation, extra?: unknown): void => follow(location, extra);

/** The same for an address, which may name anything. */
function follow(location: string, extra?: unknown): void {
  const target = resolveRedirects(location);
  open(
    target,
    target === location ? extra : undefined,
    recordNavigation(pageStack.getState().history, target),
  );
}

/** Puts the page of a location on top; resolves with its result, or with nothing, when it closes. */
export function push<Result = unknown>(location: PageLocation, extra?: unknown): Promise<Result | undefined> {
  const target = resolveRedirects(location);
  if (target !== location) {
    follow(target);
    return Promise.resolve(undefined);
  }
  const match = matchLocation(table.routes, target).at(-1);
  return pushLayer('page', target, match ? buildPage(match, extra) : table.unknownPage(target, extra));
}

/** The same for something that no address leads to: a scanner, a form that hands back its result, a dialog. */
export function pushView<Result>(view: ReactNode, presentation: Presentation = 'page') {
  return pushLayer<Result>(presentation, null, createElement(WithHolders, null, view));
}

function pushLayer<Result>(
  presentation: Presentation,
  location: string | null,
  content: ReactNode,
): Promise<Result | undefined> {
  return new Promise((resolve) => {
    const { pages, history } = pageStack.getState();
    const page = openLayer(presentation, location, content, (result) =>
      resolve(result as Result | undefined),
    );
    show([...pages, page], location == null ? history : recordNavigation(history, location));
  });
}

/** One step back, whoever asks for it; false when it leads out of the application. */
export function goBack(): boolean {
  if (isHeldBack()) {
    settleBrowser();
    return true;
  }
  const { pages, steps, history } = pageStack.getState();
  const top = pages.at(-1);
  const step = (top && steps.get(top.key)) ?? 0;
  if (top && step > 0) {
    showStep(top, step - 1);
    return true;
  }
  const next = stepBack(table.routes, placeOf({ pages, steps, history }));
  if (!next || !leadsBack()) return false;
  if (pages.length > 1) {
    show(pages.slice(0, -1), next.history);
    endLayers(pages.slice(-1));
  } else {
    const target = currentLocation(next.pages);
    const allowed = resolveRedirects(target);
    open(allowed, undefined, allowed === target ? next.history : recordNavigation(next.history, allowed));
  }
  return true;
}

/** Whether the person still looks at a page: what has taken long must not show above another one. */
export const isPageOnTop = (page: OpenPage): boolean => pageStack.getState().pages.at(-1)?.key === page.key;

export const isPageOpen = (page: OpenPage): boolean =>
  pageStack.getState().pages.some(({ key }) => key === page.key);

/**
 * For a page whose call or alert goes on: what a notification opens lies over it, until the answer is called. Whoever
 * goes home from there can be asked first.
 */
export function keepOpen(page: OpenPage, ask?: AskToLeave): () => void {
  keptOpen.set(page, ask);
  return () => keptOpen.delete(page);
}

export function goHome(): void {
  if (isSending()) return;
  const leave = () => goTo('/');
  const ask = pageStack.getState().pages.flatMap((page) => keptOpen.get(page) ?? [])[0];
  if (ask) ask(leave);
  else leave();
}

export const hasKeptOpen = (pages = pageStack.getState().pages): boolean =>
  pages.some((page) => keptOpen.has(page));

/** Goes back to the page of a location where it lies open already, with all that it shows; else puts it on top. */
export function returnTo(location: PageLocation): void {
  const { pages } = pageStack.getState();
  const index = pages.findLastIndex((page) => page.location === location);
  const above = pages.slice(index + 1);
  if (index === -1 || hasKeptOpen(above)) void push(location);
  else above[0]?.close();
}

/** Closes the page, or goes to the location when nothing lies below it. */
export function popOrGo(page: OpenPage, fallback: PageLocation, result?: unknown): void {
  const { pages } = pageStack.getState();
  if (pages[0]?.key === page.key) goTo(fallback);
  else page.close(result);
}

/** The same for a page that ends by itself: what has been opened over it meanwhile stays, with all that was typed. */
export function withdraw(page: OpenPage, fallback: PageLocation): void {
  const { pages, history } = pageStack.getState();
  if (!pages.includes(page)) return;
  if (pages.findLast(({ presentation }) => presentation === 'page') === page) {
    popOrGo(page, fallback);
    return;
  }
  show(
    pages.filter((other) => other !== page),
    history.filter((location) => location !== page.location),
  );
  endLayers([page]);
}

/** Asks again whether the person may be where she is. */
export function refreshRedirect(): void {
  const location = currentLocation(pageStack.getState().pages.map((page) => page.location));
  const target = resolveRedirects(location);
  if (target !== location) follow(target);
}

/** Adds the locations that came with a later file. */
export function addRoutes(routes: readonly Route[]): void {
  table = { ...table, routes: [...table.routes, ...routes] };
  settleBrowser();
}

/** `onAddress` hears of each address that somebody opens, the first one included. */
export function startPageStack(locations: Table, onAddress: (address: string) => void): void {
  table = locations;
  const openAddress = (address: string) => {
    onAddress(address);
    follow(address);
  };
  browser = followBrowserHistory({
    onBack(steps) {
      for (let step = 0; step < steps; step += 1) goBack();
      settleBrowser();
    },
    onOpen: openAddress,
  });
  openAddress(browser.location());
}

export const useCurrentLocation = (): string =>
  pageStack((state) => currentLocation(state.pages.map((page) => page.location)));
export const currentFullLocation = (): string =>
  currentLocation(pageStack.getState().pages.map((page) => page.location));
