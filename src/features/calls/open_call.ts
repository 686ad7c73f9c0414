import {
  currentFullLocation,
  goBack,
  goTo,
  type OpenPage,
  pageStack,
  push,
} from '../../core/navigation/page_stack';
import { pathOf } from '../../core/navigation/route';

export interface Call {
  id: string;
  video: boolean;
}

/**
 * How the application itself came to a call: the person has placed it, it rings for her, or she has accepted it in its
 * notification. The page gets it beside its address, because any link can name an address, and a link mustn't open
 * anybody's microphone.
 */
export type CallOrigin = 'placed' | 'ringing' | 'accepted';

const flags: Readonly<Record<CallOrigin, string>> = {
  placed: '',
  ringing: '&incoming=1',
  accepted: '&incoming=1&accept=1',
};

/** What the page of a call gets beside its address. */
export const callOriginOf = (extra: unknown): CallOrigin | null =>
  typeof extra === 'string' && Object.hasOwn(flags, extra) ? (extra as CallOrigin) : null;

/** The one way to the page of a call. */
export function openCall({ id, video }: Call, origin: CallOrigin): void {
  if (isCallOpen(id)) return;
  const location = `/call/${id}?video=${video ? 1 : 0}${flags[origin]}` as const;
  // Nobody comes back to a page that only shows that the application starts.
  if (currentFullLocation() === '/loading') goTo(location, origin);
  else void push(location, origin);
}

const isPageOf =
  (id: string) =>
  ({ location }: OpenPage): boolean =>
    location != null && pathOf(location) === `/call/${id}`;

/** Whether the call's page is there, maybe below another one. */
const isCallOpen = (id: string): boolean => pageStack.getState().pages.some(isPageOf(id));

/** Closes what lies over a call, one page after the other; a page that asks first is left to the person. */
export function uncoverCall(id: string): void {
  for (;;) {
    const { pages, steps } = pageStack.getState();
    const top = pages.at(-1);
    if (!isCallOpen(id) || !top || isPageOf(id)(top)) return;
    goBack();
    const after = pageStack.getState();
    if (after.pages.length >= pages.length && after.steps === steps) return;
  }
}
