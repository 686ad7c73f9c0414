import { afterAll, vi } from 'vitest';

/** The next file of tests runs in the same process: it finds the clock and the browser's objects as they were. */
afterAll(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
