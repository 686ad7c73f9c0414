/// <reference lib="webworker" />

import { readOpened, readStoredShell, storeShell } from './core/platform/shell_cache';
import { answerPushes } from './core/push/push_worker';

declare const self: ServiceWorkerGlobalScope;

self.addEventListener('install', (event) => {
  event.waitUntil(storeShell().then(() => self.skipWaiting()));
});

self.addEventListener('activate', (event) => {
  event.waitUntil(self.clients.claim());
});

self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (request.method !== 'GET' || origin !== self.location.origin) return;
  if (pathname.startsWith('/assets/')) {
    // Whatever the phone's storage does, there is still the network.
    event.respondWith(readOpened(request).catch(() => fetch(request)));
  } else if (request.mode === 'navigate' && pathname === '/') {
    // The stored page opens at once; a newer one is used from the next start on.
    const stored = readStoredShell().catch(() => undefined);
    event.respondWith(stored.then((page) => page ?? fetch(request)));
    event.waitUntil(stored.then(storeShell).catch(() => {}));
  }
});

answerPushes(self);
