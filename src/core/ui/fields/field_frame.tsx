import { type ReactNode, useId } from 'react';
import styles from './field_frame.module.css';
import { FieldLabel } from './field_label';

export interface FieldFrameProps {
  label: string;
  /** For fields whose place says what they are to those who see it, such as a search. */
  isLabelHidden?: boolean;
  required?: boolean;
  /** What is wrong with the entry; the field is marked while it is set. */
  error?: string | null;
  /** Stands below what is wrong, and mends it. */
  remedy?: ReactNode;
  /** Marks the field as wrong where the reason stands elsewhere. */
  isMarked?: boolean;
  /** Why the entry can't be changed: it is then read like any other text. */
  locked?: string;
  /** A line of help that stays below the field. */
  note?: string;
  icon?: ReactNode;
  /** Stands before what is typed and belongs to it. */
  prefix?: ReactNode;
  /** Stands behind what is typed: a unit, a button. */
  trailing?: ReactNode;
}

/** In letters, beside an icon and a button. */
const longestHint = 23;

/** A hint that would be cut in its field, on a small phone, stands below it instead. */
export const placeHint = (hint: string | undefined, note: string | undefined) =>
  hint === undefined || hint.length <= longestHint
    ? { hint, note }
    : { hint: undefined, note: [hint, note].filter(Boolean).join(' ') };

interface ControlAttributes {
  id: string;
  className: string | undefined;
  'aria-labelledby': string;
  'aria-describedby': string | undefined;
  'aria-invalid': boolean | undefined;
  'aria-required': boolean | undefined;
}

/** The label above, the box around and the lines below a field; what is typed into comes from the caller. */
export function FieldFrame({
  label,
  isLabelHidden = false,
  required = false,
  error,
  remedy,
  isMarked = Boolean(error),
  note,
  icon,
  prefix,
  trailing,
  children,
}: FieldFrameProps & { children: (control: ControlAttributes) => ReactNode }) {
  const id = useId();
  const labelId = `${id}-label`;
  const noteId = `${id}-note`;
  const errorId = `${id}-error`;
  const described = [error ? errorId : '', note ? noteId : ''].filter(Boolean).join(' ');
  return (
    <div className={styles.field}>
      <div className={isLabelHidden ? styles.hidden : undefined}>
        <FieldLabel text={label} required={required} id={labelId} htmlFor={id} />
      </div>
      <div className={styles.box} data-invalid={isMarked}>
        {(icon || prefix) && (
          <label className={styles.before} htmlFor={id}>
            {icon && (
              <span className={styles.icon} aria-hidden="true">
                {icon}
              </span>
            )}
            {prefix}
          </label>
        )}
        {children({
          id,
          className: styles.control,
          'aria-labelledby': labelId,
          'aria-describedby': described || undefined,
          'aria-invalid': isMarked || undefined,
          'aria-required': required || undefined,
        })}
        {trailing && <span className={styles.trailing}>{trailing}</span>}
      </div>
      {/* One part, so that fields side by side keep their boxes on one line. */}
      {(error || note) && (
        <div>
          {error && (
            <p id={errorId} className={styles.error}>
              {error}
            </p>
          )}
          {remedy && <div className={styles.remedy}>{remedy}</div>}
          {note && (
            <p id={noteId} className={styles.note}>
              {note}
            </p>
          )}
        </div>
      )}
    </div>
  );
}
