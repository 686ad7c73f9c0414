/** The browser is sure of having no network; the opposite is never sure. */
export const isOffline = (): boolean => navigator.onLine === false;

export function onNetworkBack(run: () => void): () => void {
  addEventListener('online', run);
  return () => removeEventListener('online', run);
}
