import { toneStyle } from '../../../core/text/tone';
import styles from './phone_measure.module.css';
import type { Signal } from './signal';

/** The course of a signal between its lowest and its highest value; empty for fewer than two. */
export function SignalCurveView({ signal }: { signal: Signal }) {
  const [lowest, highest] = [Math.min(...signal), Math.max(...signal)];
  const span = highest - lowest || 1;
  const places = signal.map((value, index) => `${index} ${(1 - (value - lowest) / span).toFixed(3)}`);
  return (
    <svg
      className={styles.curve}
      style={toneStyle('red')}
      viewBox={`0 0 ${Math.max(signal.length - 1, 1)} 1`}
      preserveAspectRatio="none"
      aria-hidden="true"
    >
      {signal.length > 1 && <path d={`M${places.join('L')}`} />}
    </svg>
  );
}
