import { whenIdle } from './app_lifecycle';

/** No page waits for it; it comes once the first one stands there. */
export const loadShellCache = () => import('./shell_cache');

/** Makes the application open without a network from its second start on. */
export function registerServiceWorker(): void {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  whenIdle(async () => {
    try {
      await navigator.serviceWorker.register('/service_worker.js');
      const { keepOpened } = await loadShellCache();
      await navigator.serviceWorker.ready;
      const keep = new PerformanceObserver((loaded) => {
        void keepOpened(missedFiles(loaded.getEntries())).catch(() => {});
      });
      keep.observe({ type: 'resource', buffered: true });
    } catch {
      // The application works without it, as long as there is a network.
    }
  });
}

/** What a first visit loads goes past the service worker until that has taken over. */
function missedFiles(loaded: PerformanceEntryList): string[] {
  const files = loaded
    .filter((entry) => entry instanceof PerformanceResourceTiming && entry.workerStart === 0)
    .map(({ name }) => new URL(name))
    .filter(({ origin, pathname }) => origin === location.origin && pathname.startsWith('/assets/'));
  return [...new Set(files.map(({ pathname }) => pathname))];
}
