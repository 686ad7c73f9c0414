import { useEffect, useEffectEvent, useState } from 'react';
import { onPause } from '../../../core/platform/app_lifecycle';
import { mediumHaptic } from '../../../core/platform/haptics';
import { keepScreenAwake } from '../../../core/platform/screen_awake';

interface Timed {
  /** On the clock of the page, which nobody can set; null while the sensor is still starting. */
  startedAt: number | null;
  seconds: number;
  /** How often the page draws what has come, in milliseconds. */
  every: number;
  onEnd: () => void;
  /** Nobody can see the page any more. */
  onInterrupted: () => void;
}

/** The seconds that have passed of a measurement. The screen stays on meanwhile, and a hand feels the end. */
export function useMeasuringTime({ startedAt, seconds, every, onEnd, onInterrupted }: Timed): number {
  const [elapsed, setElapsed] = useState(0);
  const interrupt = useEffectEvent(() => onInterrupted());
  const tick = useEffectEvent((start: number) => {
    const passed = (performance.now() - start) / 1000;
    if (passed < seconds) {
      setElapsed(passed);
      return;
    }
    mediumHaptic();
    onEnd();
  });

  useEffect(() => {
    const letSleep = keepScreenAwake();
    const stopWatching = onPause(() => interrupt());
    return () => {
      letSleep();
      stopWatching();
      interrupt();
    };
  }, []);

  useEffect(() => {
    if (startedAt == null) return;
    const ticking = setInterval(() => tick(startedAt), every);
    return () => clearInterval(ticking);
  }, [startedAt, every]);
  return elapsed;
}
