import { type OpenPage, pageStack, showStep } from './page_stack';
import type { PageLocation } from './paths';

/**
 * For a page that lets somebody choose what it shows: its address says what she has chosen, so that a reload and the
 * way back find the same.
 */
export function tellInAddress({ key }: OpenPage, location: PageLocation): void {
  const { pages, steps, history } = pageStack.getState();
  const page = pages.find((open) => open.key === key);
  if (!page || page.location === location) return;
  const visited = history.lastIndexOf(page.location ?? '');
  pageStack.setState({
    pages: pages.map((open) => (open === page ? { ...open, location } : open)),
    history: history.map((known, index) => (index === visited ? location : known)),
  });
  // The browser hears of it with the step.
  showStep(page, steps.get(key) ?? 0);
}
