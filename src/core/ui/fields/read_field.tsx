import { useId } from 'react';
import IcRoundLock from '~icons/ic/round-lock';
import { usePickLocalized } from '../../text/language';
import { FieldLabel } from './field_label';
import styles from './read_field.module.css';

interface ReadFieldProps {
  label: string;
  value: string;
  /** Why it can't be changed. */
  reason: string;
}

/** What stands in a field that can't be changed; fields with `locked` draw themselves like this. */
export function ReadField({ label, value, reason }: ReadFieldProps) {
  const pickLocalized = usePickLocalized();
  const id = useId();
  return (
    <fieldset className={styles.field} aria-labelledby={id}>
      <FieldLabel text={label} id={id} />
      <p className={styles.value}>
        <span className={value ? undefined : styles.empty}>
          {value || pickLocalized('Non renseigné', 'Not provided')}
        </span>
        <IcRoundLock aria-hidden="true" />
      </p>
      <p className={styles.reason}>{reason}</p>
    </fieldset>
  );
}
