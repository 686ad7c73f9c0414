import { goodQuality, leastQuality } from '../../../../contract/measurements/sensor_sessions';
import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import styles from './phone_measure.module.css';

function toneOf(quality: number): Tone {
  if (quality >= goodQuality) return 'teal';
  return quality >= leastQuality ? 'orange' : 'red';
}

/** How good a measured signal was, from 0 to 1. */
export function SignalQualityView({ quality }: { quality: number }) {
  const pickLocalized = usePickLocalized();
  const label = pickLocalized('Qualité du signal', 'Signal quality');
  return (
    <div className={styles.quality} style={toneStyle(toneOf(quality))}>
      <span>{label}</span>
      <b>{Math.round(quality * 100)} %</b>
      <progress aria-label={label} max={1} value={quality} />
      {quality < leastQuality && (
        <p>
          {pickLocalized(
            'Signal insuffisant : résultat non fiable, recommencez la mesure.',
            'Insufficient signal: unreliable result, measure again.',
          )}
        </p>
      )}
    </div>
  );
}
