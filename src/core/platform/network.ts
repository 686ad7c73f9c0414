/** The browser is sure of having no network; the opposite is never sure. */
export const isOffline = (): boolean => globalThis.navigator?.onLine === false;

export function onNetworkBack(run: () => void): () => void {
  addEventListener('online', run);
  return () => removeEventListener('online', run);
}

/**
 * A file failed to come, and will be asked for again: the service worker does that, which knows what is on the phone.
 * Older browsers never ask a second time for a part of the application, so that a page without one has to wait first.
 */
const fileIsWaiting = 'tuvela.file_is_waiting';

export function tellFileIsWaiting(): void {
  const pages = new BroadcastChannel(fileIsWaiting);
  pages.postMessage(null);
  pages.close();
}

export function onFileIsWaiting(run: () => void): () => void {
  const serviceWorker = new BroadcastChannel(fileIsWaiting);
  serviceWorker.onmessage = run;
  return () => serviceWorker.close();
}

export const mustWaitForNetwork = (): boolean => isOffline() && !navigator.serviceWorker?.controller;

export async function untilFilesCanCome(): Promise<void> {
  if (!mustWaitForNetwork()) return;
  await new Promise((resolve) => addEventListener('online', resolve, { once: true }));
}

const pause = 10_000;

/** Does the work again and again until it is stopped, and at once when the network is back. */
export function repeatUntilReachable(work: () => void): () => void {
  const timer = setInterval(work, pause);
  const stopListening = onNetworkBack(work);
  return () => {
    clearInterval(timer);
    stopListening();
  };
}

/** What couldn't be sent is worth another try. */
export const untilNextTry = (): Promise<void> =>
  new Promise((resolve) => {
    const stop = repeatUntilReachable(() => {
      stop();
      resolve();
    });
  });

let urgent: Promise<unknown> | null = null;

/** Lets work go first: until it has ended, no other request to the backend leaves this phone. */
export function goFirst<Result>(work: () => Promise<Result>): Promise<Result> {
  const own = work().finally(() => {
    if (urgent === own) urgent = null;
  });
  urgent = own;
  return own;
}

export async function untilNothingIsUrgent(): Promise<void> {
  while (urgent) await urgent.catch(() => {});
}
