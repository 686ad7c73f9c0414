import { type RefObject, useEffect } from 'react';

/** The least part of the screen's height that is left of a sheet. */
const leastShare = 0.25;

/** What scrolls under the finger, within the sheet. */
function scrollerAt(target: EventTarget | null, sheet: HTMLElement): HTMLElement | null {
  let element = target instanceof HTMLElement ? target : null;
  while (element && element !== sheet) {
    if (element.scrollHeight > element.clientHeight && getComputedStyle(element).overflowY === 'auto') {
      return element;
    }
    element = element.parentElement;
  }
  return null;
}

/**
 * A finger makes a tall sheet higher and lower, wherever it lies on it. Its list scrolls once the sheet has all its
 * room, and pulls the sheet down once it is back at its top. The styles keep the height within the screen.
 */
export function useDraggableHeight(frame: RefObject<HTMLElement | null>, isOn: boolean): void {
  useEffect(() => {
    const sheet = frame.current;
    if (!sheet || !isOn) return;
    let last: Touch | undefined;
    let isDragging = false;

    const begin = ({ touches }: TouchEvent) => {
      last = touches.length === 1 ? touches[0] : undefined;
      isDragging = false;
    };
    const move = (event: TouchEvent) => {
      const finger = event.touches[0];
      if (!last || !finger) return;
      const [aside, down] = [finger.clientX - last.clientX, finger.clientY - last.clientY];
      // A swipe belongs to what lies under it, such as a row of filters.
      if (!event.cancelable || (!isDragging && Math.abs(aside) >= Math.abs(down))) return;
      last = finger;
      if (down > 0 && (scrollerAt(event.target, sheet)?.scrollTop ?? 0) > 0) return;
      const before = sheet.offsetHeight;
      sheet.style.height = `${Math.max(before - down, window.innerHeight * leastShare)}px`;
      if (sheet.offsetHeight === before) return;
      isDragging = true;
      event.preventDefault();
    };
    sheet.addEventListener('touchstart', begin, { passive: true });
    sheet.addEventListener('touchmove', move, { passive: false });
    return () => {
      sheet.removeEventListener('touchstart', begin);
      sheet.removeEventListener('touchmove', move);
    };
  }, [frame, isOn]);
}
