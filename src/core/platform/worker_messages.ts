/** Runs for everything that the service worker tells this page, until the answer is called. */
export function onWorkerMessage(run: (message: unknown) => void): () => void {
  const hear = ({ data }: MessageEvent) => run(data);
  navigator.serviceWorker?.addEventListener('message', hear);
  return () => navigator.serviceWorker?.removeEventListener('message', hear);
}
