import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type MotionSample, watchMotion } from '../../../core/platform/motion';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TimeLeft } from './time_left';
import { useMeasuringTime } from './use_measuring_time';

interface MotionRecorderProps {
  seconds: number;
  onEnd: (samples: MotionSample[]) => void;
  /** The phone doesn't tell how it is moved. */
  onMissing: () => void;
  onInterrupted: () => void;
  onCancel: () => void;
}

/** Writes down how the phone is moved until the time is over. */
export function MotionRecorder({ seconds, onEnd, onMissing, onInterrupted, onCancel }: MotionRecorderProps) {
  const pickLocalized = usePickLocalized();
  const [startedAt] = useState(() => performance.now());
  const samples = useRef<MotionSample[]>([]);
  const miss = useEffectEvent(onMissing);
  useEffect(() => {
    const leaving = new AbortController();
    watchMotion(leaving.signal, (sample) => samples.current.push(sample)).catch(() => miss());
    return () => leaving.abort();
  }, []);
  const elapsed = useMeasuringTime({
    startedAt,
    seconds,
    every: 250,
    onEnd: () => onEnd(samples.current),
    onInterrupted,
  });
  return (
    <>
      <TimeLeft seconds={seconds} elapsed={elapsed} />
      <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={onCancel} />
    </>
  );
}
