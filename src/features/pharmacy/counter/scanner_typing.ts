import { type RefObject, useEffect } from 'react';

/** What is typed next replaces what stands in the field. The phone's keyboard stays away until the field is touched. */
export function awaitNextScan(field: HTMLInputElement): void {
  field.inputMode = 'none';
  field.addEventListener('pointerdown', () => field.removeAttribute('inputmode'), { once: true });
  field.focus({ preventScroll: true });
  field.select();
}

const typedInto = 'input:not([type="checkbox"], [type="radio"]), textarea, select';

/** A scanner types its code wherever the focus is: it goes into the field, in place of the old one. */
export function useScansInto(field: RefObject<HTMLInputElement | null>): void {
  useEffect(() => {
    const lead = (event: KeyboardEvent) => {
      const isCharacter = event.key.length === 1 && event.key !== ' ';
      const isShortcut = event.ctrlKey || event.metaKey || event.altKey;
      const isInField = event.target instanceof Element && event.target.matches(typedInto);
      if (isCharacter && !isShortcut && !isInField && field.current) awaitNextScan(field.current);
    };
    document.addEventListener('keydown', lead);
    return () => document.removeEventListener('keydown', lead);
  }, [field]);
}

/** Whoever scans another code while a question is open doesn't answer it with the scanner's Enter key. */
export function useNoAnswerByEnter(): void {
  useEffect(() => {
    const stop = (event: KeyboardEvent) => {
      if (event.key === 'Enter' && event.target instanceof HTMLInputElement) event.preventDefault();
    };
    document.addEventListener('keydown', stop, true);
    return () => document.removeEventListener('keydown', stop, true);
  }, []);
}
