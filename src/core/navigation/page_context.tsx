import { createContext, useContext, useEffect, useRef } from 'react';
import type { OpenPage } from './page_stack';

export const PageContext = createContext<OpenPage | null>(null);

/** The page, dialog or sheet that the view stands in. */
export function usePage(): OpenPage {
  const page = useContext(PageContext);
  if (!page) throw new Error('usePage needs a page of the page stack around it');
  return page;
}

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
