import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { arePagesCovered } from '../../navigation/back_guards';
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
 * A scanner types its code wherever the focus is: the code goes into the field, in place of the old one, and is opened.
 * Where a dialog lies over the page it is taken back instead. It must press nothing there, and its digits would pass
 * for a value.
 */
export function useScansInto(
  field: RefObject<HTMLInputElement | null>,
  open: (code: string) => void = () => {},
): void {
  const page = usePage();
  const openScanned = useEffectEvent(open);
  useEffect(() => {
    let strokes: KeyStroke[] = [];
    /** Where the keys go, and what stood there before. */
    let written: { field: Typed; before: string } | null = null;
    let standstill: ReturnType<typeof setTimeout> | undefined;
    /** When a code had ended without a key, which may still come. */
    let endedAt = Number.NEGATIVE_INFINITY;
    /** What was typed last has been taken already. On a busy computer the rest of the code may still come. */
    let isTaken = false;

    const takeScan = (code: string) => {
      isTaken = true;
      if (!isPageOnTop(page)) {
        if (written?.field.isConnected) write(written.field, written.before);
        showMessageSnack(
          pickLocalized(
            "Ce code n'a pas été ouvert : fermez d'abord cette fenêtre.",
            'This code was not opened: close this window first.',
          ),
        );
      } else if (written && written.field === field.current) {
        write(written.field, code);
        openScanned(code);
      }
    };

    const listen = (event: KeyboardEvent) => {
      clearTimeout(standstill);
      // A PIN that is typed over the page goes into no field, however fast it comes.
      if (arePagesCovered()) {
        strokes = [];
        return;
      }
      if (event.key === 'Enter' || event.key === 'Tab') {
        const code = scannedCode(strokes, event.timeStamp);
        const isNew = !isTaken;
        strokes = [];
        if (code == null && event.timeStamp - endedAt > 2 * longestPause) return;
        event.preventDefault();
        event.stopImmediatePropagation();
        if (code != null && isNew) takeScan(code);
        return;
      }
      const isCharacter = event.key.length === 1 && event.key !== ' ' && !event.repeat;
      if (!isCharacter || event.ctrlKey || event.metaKey || event.altKey) return;
      const isInField = event.target instanceof Element && event.target.matches(typedInto);
      const isLed = !isInField && isPageOnTop(page);
      if (isLed && field.current) awaitNextScan(field.current);
      const last = strokes.at(-1);
      if (!last || event.timeStamp - last.at > longestPause) {
        strokes = [];
        const target = isLed ? field.current : fieldOf(event);
        written = target && { field: target, before: target.value };
      }
      strokes.push({ key: event.key, code: event.code, at: event.timeStamp });
      isTaken = false;
      const code = scannedCode(strokes, event.timeStamp);
      if (code == null) return;
      // Not every scanner is set to end with a key.
      standstill = setTimeout(() => {
        endedAt = event.timeStamp + longestPause;
        takeScan(code);
      }, longestPause);
    };
    document.addEventListener('keydown', listen, true);
    return () => {
      clearTimeout(standstill);
      document.removeEventListener('keydown', listen, true);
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
