import { useEffect, useEffectEvent, useState } from 'react';
import IcRoundAir from '~icons/ic/round-air';
import { onPause } from '../../../core/platform/app_lifecycle';
import { mediumHaptic, tapHaptic } from '../../../core/platform/haptics';
import { keepScreenAwake } from '../../../core/platform/screen_awake';
import { usePickLocalized } from '../../../core/text/language';
import styles from './breath_count.module.css';

const tickLength = 200;

interface BreathCounterProps {
  seconds: number;
  /** On the clock of the page, which nobody can set. */
  startedAt: number;
  /** Gets the breaths in, in milliseconds since the start. */
  onEnd: (taps: number[]) => void;
  /** Nobody could see it any more, and so nobody has counted. */
  onInterrupted: () => void;
}

/** The time that runs, and the large button for each breath in. */
export function BreathCounter({ seconds, startedAt, onEnd, onInterrupted }: BreathCounterProps) {
  const pickLocalized = usePickLocalized();
  const [elapsed, setElapsed] = useState(0);
  const [taps, setTaps] = useState<number[]>([]);

  const tick = useEffectEvent(() => {
    const passed = (performance.now() - startedAt) / 1000;
    if (passed < seconds) {
      setElapsed(passed);
      return;
    }
    mediumHaptic();
    onEnd(taps);
  });
  const interrupt = useEffectEvent(() => onInterrupted());

  useEffect(() => {
    const ticking = setInterval(() => tick(), tickLength);
    const letSleep = keepScreenAwake();
    const stopWatching = onPause(() => interrupt());
    return () => {
      clearInterval(ticking);
      letSleep();
      stopWatching();
      interrupt();
    };
  }, []);

  return (
    <>
      <p className={styles.time} role="timer">
        {Math.ceil(seconds - elapsed)} s
      </p>
      <progress
        className={styles.progress}
        aria-label={pickLocalized('Temps écoulé', 'Time elapsed')}
        max={seconds}
        value={elapsed}
      />
      <button
        type="button"
        className={styles.breath}
        onClick={({ nativeEvent }) => {
          tapHaptic();
          // When the finger came, not when the phone got round to it.
          const tap = Math.trunc(nativeEvent.timeStamp - startedAt);
          setTaps((earlier) => [...earlier, tap]);
        }}
      >
        <IcRoundAir aria-hidden="true" />
        <span>{pickLocalized('Inspiration', 'Breath in')}</span>
        <span className={styles.taps}>{taps.length}</span>
      </button>
    </>
  );
}
