import { pageStack } from './page_stack';

/** In milliseconds: as long as the second tap of a double one may be late. */
const longestPause = 300;
/** For so long nobody has read yet that the same word now stands there for another thing. */
const longestUnread = 700;
const farthest = 24;

interface Tap {
  time: number;
  x: number;
  y: number;
  layer: number;
  button: Element | null;
}

/**
 * Many people tap twice. When the first tap has opened or closed something, the second one would meet whatever lies
 * there now, so it counts for nothing. Nor does it where a list has moved up: it would be "Pris" of the next medicine.
 */
export function ignoreDoubleTaps(): void {
  let last: Tap = { time: 0, x: 0, y: 0, layer: 0, button: null };
  const follow = (tap: MouseEvent) => {
    const before = last;
    const { timeStamp: time, clientX: x, clientY: y } = tap;
    const button = (tap.target as Element).closest('button');
    last = { time, x, y, layer: pageStack.getState().pages.at(-1)?.key ?? 0, button };
    const isOtherLayer = last.layer !== before.layer;
    const isOtherThing =
      button != null && button !== before.button && button.textContent === before.button?.textContent;
    if (!isOtherLayer && !isOtherThing) return;
    // Touch screens don't count taps.
    const isTouch = tap instanceof PointerEvent && tap.pointerType === 'touch';
    const isSecondTouch =
      isTouch &&
      time - before.time < (isOtherLayer ? longestPause : longestUnread) &&
      Math.hypot(x - before.x, y - before.y) < farthest;
    if (tap.detail < 2 && !isSecondTouch) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  document.addEventListener('click', follow, { capture: true });
}
