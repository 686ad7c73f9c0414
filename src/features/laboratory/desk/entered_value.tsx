import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { resultFlags } from '../result_flags';
import styles from './entered_value.module.css';
import type { EnteredResult } from './opened_order';

/** What patients read, or will read once somebody has validated it. */
export function EnteredValue({ result }: { result: EnteredResult }) {
  const { value_numeric: number, value_text, unit, flag, is_critical: isCritical } = result;
  const [value, remark] = number == null ? [value_text] : [String(number), value_text];
  return (
    <strong className={styles.value} style={toneStyle(isCritical ? 'red' : resultFlags.tone(flag))}>
      {[value, unit].filter(Boolean).join(' ')} ({flag}){remark && ` · ${remark}`}
    </strong>
  );
}

/** What the letters behind a value mean. */
export function ValueMeaning({ result: { flag, is_critical } }: { result: EnteredResult }) {
  const pickLocalized = usePickLocalized();
  const words = [
    resultFlags.label(pickLocalized, flag),
    is_critical && pickLocalized('valeur critique', 'critical value'),
  ];
  return <span>{`\n${words.filter(Boolean).join(', ')}`}</span>;
}
