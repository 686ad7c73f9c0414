import styles from './field_label.module.css';

interface FieldLabelProps {
  text: string;
  required?: boolean;
  id?: string;
  /** The control that the label names; without it, the control points to the label by its id. */
  htmlFor?: string;
}

export function FieldLabel({ text, required = false, id, htmlFor }: FieldLabelProps) {
  const content = (
    <>
      {text}
      {required && (
        <span className={styles.required} aria-hidden="true">
          {'\u00a0*'}
        </span>
      )}
    </>
  );
  if (htmlFor === undefined)
    return (
      <span id={id} className={styles.label}>
        {content}
      </span>
    );
  return (
    <label id={id} className={styles.label} htmlFor={htmlFor}>
      {content}
    </label>
  );
}
