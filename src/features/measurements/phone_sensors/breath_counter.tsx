import { useState } from 'react';
import IcRoundAir from '~icons/ic/round-air';
import { tapHaptic } from '../../../core/platform/haptics';
import { usePickLocalized } from '../../../core/text/language';
import styles from './breath_count.module.css';
import { TimeLeft } from './time_left';
import { useMeasuringTime } from './use_measuring_time';

interface BreathCounterProps {
  seconds: number;
  /** Gets the breaths in, in milliseconds since the start. */
  onEnd: (taps: number[]) => void;
  onInterrupted: () => void;
}

/** The time that runs, and the large button for each breath in. */
export function BreathCounter({ seconds, onEnd, onInterrupted }: BreathCounterProps) {
  const pickLocalized = usePickLocalized();
  const [startedAt] = useState(() => performance.now());
  const [taps, setTaps] = useState<number[]>([]);
  const elapsed = useMeasuringTime({
    startedAt,
    seconds,
    every: 200,
    onEnd: () => onEnd(taps),
    onInterrupted,
  });
  return (
    <>
      <TimeLeft seconds={seconds} elapsed={elapsed} />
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
