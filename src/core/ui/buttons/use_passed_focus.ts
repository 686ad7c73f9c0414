import { type RefObject, useLayoutEffect } from 'react';

/** A heading and not the next button: whoever presses twice does nothing that she didn't mean. */
const headings = 'h1, h2, h3, [role="heading"]';

/**
 * When a button goes away under the finger, as "Pris" does with its dose, the focus goes to the heading of what comes
 * next instead of being lost.
 */
export function usePassedFocus(button: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const pressed = button.current;
    if (!pressed) return;
    /** The dialog that it has opened, which gives the focus back when it closes. */
    let opened: HTMLDialogElement | null = null;
    const noteDialog = ({ relatedTarget: next }: FocusEvent) => {
      const dialog = next instanceof Element ? next.closest('dialog') : null;
      opened = dialog?.contains(pressed) ? null : dialog;
    };
    pressed.addEventListener('blur', noteDialog);
    return () => {
      const isCovered = opened?.open;
      if (!isCovered && document.activeElement !== pressed) return;
      const page = pressed.closest('main, dialog');
      const all = [...(page?.querySelectorAll<HTMLElement>(headings) ?? [])];
      const isAfter = (heading: Element) =>
        Boolean(pressed.compareDocumentPosition(heading) & Node.DOCUMENT_POSITION_FOLLOWING);
      const before = all.filter((heading) => !isAfter(heading)).reverse();
      const after = all.filter(isAfter);
      const isThere = (heading: Element) => heading.isConnected && heading.checkVisibility();
      const passOn = () => {
        if (document.activeElement !== document.body) return;
        const now = [...(page?.querySelectorAll<HTMLElement>(headings) ?? [])].filter(isThere);
        const [last, following] = [before.find(isThere), after.find(isThere)];
        // What has come in its place is next, such as the card of a first entry.
        const between = now.slice(
          last ? now.indexOf(last) + 1 : 0,
          following ? now.indexOf(following) : undefined,
        );
        const next = between.find((heading) => !all.includes(heading)) ?? following ?? last;
        if (!next) return;
        next.tabIndex = -1;
        next.focus();
      };
      if (isCovered) opened?.addEventListener('close', passOn, { once: true });
      // Until then the page has its new content, and perhaps a dialog that has taken the focus.
      else setTimeout(passOn);
    };
  }, [button]);
}
