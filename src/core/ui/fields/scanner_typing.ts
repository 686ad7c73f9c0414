import { type RefObject, useEffect, useRef } from 'react';
import { usePage } from '../../navigation/page_context';
import { isPageOnTop } from '../../navigation/page_stack';
import { showMessageSnack } from '../../navigation/snack';
import { pickLocalized } from '../../text/language';
import { type KeyStroke, longestPause, scannedCode } from './scanned_code';

/** What is typed next replaces what stands in the field. The phone's keyboard stays away until the field is touched. */
export function awaitNextScan(field: HTMLInputElement): void {
  field.inputMode = 'none';
  field.addEventListener('pointerdown', () => field.removeAttribute('inputmode'), { once: true });
  field.focus({ preventScroll: true });
  field.select();
}

type Typed = HTMLInputElement | HTMLTextAreaElement;

const typedInto = 'input:not([type="checkbox"], [type="radio"]), textarea, select';

const fieldOf = ({ target }: Event): Typed | null =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement ? target : null;

/** Writes as somebody would who types: a plain assignment would go past whoever holds the text. */
function write(field: Typed, text: string): void {
  const kind = field instanceof HTMLInputElement ? HTMLInputElement : HTMLTextAreaElement;
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

/**
 * A scanner types its code wherever the focus is, and ends with the Enter key: the code goes into the field, in place
 * of the old one. Where a dialog lies over the page it is taken back instead. It must press nothing there, and its
 * digits would pass for a value.
 */
export function useScansInto(field: RefObject<HTMLInputElement | null>): void {
  const page = usePage();
  useEffect(() => {
    let strokes: KeyStroke[] = [];
    /** Where the keys go, and what stood there before. */
    let written: { field: Typed; before: string } | null = null;
    let standstill: ReturnType<typeof setTimeout> | undefined;
    /** When a code was taken back that had not ended yet. */
    let takenBackAt = Number.NEGATIVE_INFINITY;

    const takeBack = () => {
      if (written?.field.isConnected) write(written.field, written.before);
      strokes = [];
      showMessageSnack(
        pickLocalized(
          "Ce code n'a pas été ouvert : fermez d'abord cette fenêtre.",
          'This code was not opened: close this window first.',
        ),
      );
    };

    const endScan = (event: KeyboardEvent) => {
      const code = scannedCode(strokes, event.timeStamp);
      const isLate = event.timeStamp - takenBackAt < 3 * longestPause;
      if (!isPageOnTop(page) && (code !== null || isLate)) {
        event.preventDefault();
        event.stopImmediatePropagation();
        if (code !== null) takeBack();
      } else if (code !== null && written && written.field === field.current) {
        if (written.field.value !== code) write(written.field, code);
      }
      strokes = [];
    };

    const lead = (event: KeyboardEvent) => {
      clearTimeout(standstill);
      if (event.key === 'Enter' || event.key === 'Tab') return endScan(event);
      const isCharacter = event.key.length === 1 && event.key !== ' ' && !event.repeat;
      if (!isCharacter || event.ctrlKey || event.metaKey || event.altKey) return;
      const isInField = event.target instanceof Element && event.target.matches(typedInto);
      const isOnTop = isPageOnTop(page);
      if (!isInField && isOnTop && field.current) awaitNextScan(field.current);
      const last = strokes.at(-1);
      if (!last || event.timeStamp - last.at > longestPause) {
        strokes = [];
        const target = isInField || !isOnTop ? fieldOf(event) : field.current;
        written = target && { field: target, before: target.value };
      }
      strokes.push({ key: event.key, code: event.code, at: event.timeStamp });
      if (isOnTop || scannedCode(strokes, event.timeStamp) === null) return;
      // Not every scanner is set to end with a key.
      standstill = setTimeout(() => {
        takenBackAt = event.timeStamp + longestPause;
        takeBack();
      }, longestPause);
    };
    document.addEventListener('keydown', lead, true);
    return () => {
      clearTimeout(standstill);
      document.removeEventListener('keydown', lead, true);
    };
  }, [field, page]);
}

/** For a page without such a field: what is scanned there neither answers its dialogs nor writes into them. */
export const useNoScans = (): void => useScansInto(useRef(null));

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
