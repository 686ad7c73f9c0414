/** The browser is sure of having no network; the opposite is never sure. */
export const isOffline = (): boolean => navigator.onLine === false;

export function onNetworkBack(run: () => void): () => void {
  addEventListener('online', run);
  return () => removeEventListener('online', run);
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
