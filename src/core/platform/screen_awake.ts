import { onResume } from './app_lifecycle';

/** Keeps the screen from going dark until the answer is called, wherever the phone allows it. */
export function keepScreenAwake(): () => void {
  let lock: WakeLockSentinel | undefined;
  let isOver = false;
  const ask = async () => {
    // A phone that saves its battery refuses.
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined);
    if (isOver) await lock?.release();
  };
  void ask();
  // The phone takes it back each time another application covers this one.
  const stopAsking = onResume(ask);
  return () => {
    isOver = true;
    stopAsking();
    void lock?.release();
  };
}
