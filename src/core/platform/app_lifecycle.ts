const onVisibility = (state: DocumentVisibilityState, run: () => void): (() => void) => {
  const check = () => {
    if (document.visibilityState === state) run();
  };
  document.addEventListener('visibilitychange', check);
  return () => document.removeEventListener('visibilitychange', check);
};

/** Runs each time the application comes back to the foreground. */
export const onResume = (run: () => void): (() => void) => onVisibility('visible', run);

/** Runs each time another application covers this one, or the screen goes dark. */
export const onPause = (run: () => void): (() => void) => onVisibility('hidden', run);

/** Whether somebody can see the application. */
export const isInSight = (): boolean => document.visibilityState === 'visible';

/** Runs once the first page stands there and the phone has nothing more urgent to do. */
export function whenIdle(run: () => void): void {
  // Browsers on iPhones don't tell.
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: 5_000 });
  else setTimeout(run, 1_000);
}

let isLeft = false;
globalThis.addEventListener?.('pagehide', () => {
  isLeft = true;
});
globalThis.addEventListener?.('pageshow', () => {
  isLeft = false;
});

/** Whether the page is being closed or reloaded. That cuts off every request, which says nothing about the network. */
export const isClosing = (): boolean => isLeft;

/** Runs when the page is being closed or reloaded. Only a request that goes out at once still arrives. */
export function onClosing(run: () => void): () => void {
  addEventListener('pagehide', run);
  return () => removeEventListener('pagehide', run);
}
