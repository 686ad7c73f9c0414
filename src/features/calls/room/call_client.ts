import { loadOnce } from '../../../core/platform/late_files';

/** The client of the call server is large: ask for it as soon as a call rings, so that answering doesn't wait for it. */
export const loadCallClient = loadOnce(async () => {
  const client = await import('livekit-client');
  // By itself it tells the console every step, and where it connects.
  client.setLogLevel('error');
  return client;
});
