import { keepOpened } from './shell_cache';

/** Makes the application open without a network from its second start on. */
export function registerServiceWorker(): void {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  addEventListener('load', async () => {
    try {
      await navigator.serviceWorker.register('/service_worker.js');
      await navigator.serviceWorker.ready;
      // What this first visit has loaded went past the service worker.
      const loaded = performance.getEntriesByType('resource').map((entry) => new URL(entry.name));
      const own = loaded.filter(
        (file) => file.origin === location.origin && file.pathname.startsWith('/assets/'),
      );
      await keepOpened([...new Set(own.map((file) => file.pathname))]);
    } catch {
      // The application works without it, as long as there is a network.
    }
  });
}
