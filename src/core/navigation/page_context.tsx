import { createContext, useContext, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { guardBack } from './back_guards';
import { isPageOnTop, type OpenPage, pageStack, showStep } from './page_stack';
import { queryOf } from './route';

export const PageContext = createContext<OpenPage | null>(null);

/** The page, dialog or sheet that the view stands in. */
export function usePage(): OpenPage {
  const page = useContext(PageContext);
  if (!page) throw new Error('usePage needs a page of the page stack around it');
  return page;
}

/** Goes behind the address of what this page opens about the same patient. */
export const useQueryOfPage = () => queryOf(usePage().location ?? '');

/**
 * Sets something that holds until the page closes, also while another page covers it, such as whom the person
 * acts for. Effects, in contrast, rest while the page is covered.
 */
export function useWhileOpen(set: () => () => void): void {
  const page = usePage();
  const setter = useRef(set);
  const isSet = useRef(false);
  useEffect(() => {
    if (isSet.current) return;
    isSet.current = true;
    page.onClose(setter.current());
  }, [page]);
}

/**
 * The step that a page of several steps shows, and what shows another one. Going back, by whatever way, returns to
 * the step before; only from the first one it leaves the page.
 */
export function usePageStep(initial: number): [step: number, show: (step: number) => void] {
  const page = usePage();
  const step = pageStack(({ steps }) => steps.get(page.key));
  useLayoutEffect(() => {
    if (step === undefined) showStep(page, initial);
  }, [page, step, initial]);
  return [step ?? initial, (next) => showStep(page, next)];
}

/** Asks the page before somebody leaves it by going back. It answers true when it has dealt with that itself. */
export function useBackGuard(guard: () => boolean, isWork = false): void {
  const page = usePage();
  const ask = useEffectEvent(() => isPageOnTop(page) && guard());
  // Before the page shows: on a slow phone somebody may go back sooner than what comes after it.
  useLayoutEffect(() => guardBack(() => ask(), isWork), [isWork]);
}
