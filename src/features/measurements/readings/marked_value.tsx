import { toneStyle } from '../../../core/text/tone';
import { useWording } from '../../../core/text/wording';
import styles from './marked_value.module.css';
import type { ValueMark } from './value_mark';

/**
 * A value, with the word that it needs where it lies outside its range. With large letters it takes two lines: cut off at
 * the edge, 128/82 would be another value.
 */
export function MarkedValue({ value, mark }: { value: string; mark: ValueMark | null }) {
  const text = useWording();
  return (
    <span style={mark ? toneStyle(mark.tone) : undefined}>
      <strong className={styles.value} data-danger={mark?.tone === 'red' || undefined}>
        {value.replaceAll('\u00a0', ' ')}
      </strong>
      {mark && <span className={styles.word}>{text(mark.word)}</span>}
    </span>
  );
}
