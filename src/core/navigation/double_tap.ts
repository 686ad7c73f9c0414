import { pageStack } from './page_stack';

const longestPause = 300;
const farthest = 24;

/**
 * Many people tap twice. When the first tap has opened or closed something, the second one would meet whatever lies
 * there now, so it counts for nothing.
 */
export function ignoreDoubleTaps(): void {
  let last = { time: 0, x: 0, y: 0, layer: 0 };
  const follow = (tap: MouseEvent) => {
    const before = last;
    const { timeStamp: time, clientX: x, clientY: y } = tap;
    last = { time, x, y, layer: pageStack.getState().pages.at(-1)?.key ?? 0 };
    if (last.layer === before.layer) return;
    // Touch screens don't count taps.
    const isTouch = tap instanceof PointerEvent && tap.pointerType === 'touch';
    const isSecondTouch =
      isTouch && time - before.time < longestPause && Math.hypot(x - before.x, y - before.y) < farthest;
    if (tap.detail < 2 && !isSecondTouch) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  document.addEventListener('click', follow, { capture: true });
}
