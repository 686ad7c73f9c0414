/** How strongly the phone is moved, its weight included, in m/s². */
export interface MotionSample {
  /** On the clock of the page, which nobody can set, in milliseconds. */
  time: number;
  value: number;
}

/** Some phones ask before they tell how they are moved. */
interface AskingMotionEvent {
  requestPermission?: () => Promise<PermissionState>;
}

/** Lets the phone ask, where it does; call it straight from a tap. */
export async function allowMotion(): Promise<boolean> {
  const { DeviceMotionEvent: source } = globalThis as { DeviceMotionEvent?: AskingMotionEvent };
  return (await source?.requestPermission?.().catch(() => 'denied')) !== 'denied';
}

/** A phone with the sensor tells of itself at once, and goes on with it. */
const longestSilence = 1_000;

/** Tells how the phone is moved until the signal comes; fails when it tells nothing. */
export function watchMotion(leaving: AbortSignal, onSample: (sample: MotionSample) => void): Promise<void> {
  return new Promise((resolve, reject) => {
    const ending = new AbortController();
    const signal = AbortSignal.any([leaving, ending.signal]);
    const silence = setTimeout(() => {
      ending.abort();
      reject(new Error('The phone does not tell how it is moved'));
    }, longestSilence);
    leaving.addEventListener('abort', () => clearTimeout(silence));
    const listen = ({ accelerationIncludingGravity: moved, timeStamp: time }: DeviceMotionEvent) => {
      const { x, y, z } = moved ?? { x: null, y: null, z: null };
      // Without a sensor one event still comes.
      if (x == null || y == null || z == null) return;
      clearTimeout(silence);
      resolve();
      onSample({ time, value: Math.hypot(x, y, z) });
    };
    addEventListener('devicemotion', listen, { signal });
  });
}
