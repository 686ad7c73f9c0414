import { type ReactNode, useId } from 'react';
import IcRoundExpandMore from '~icons/ic/round-expand-more';
import { usePickLocalized } from '../../text/language';
import styles from './field_group.module.css';

interface FieldGroupProps {
  title: string;
  icon?: ReactNode;
  /** Nobody needs to fill it in: it is closed until somebody opens it, or something in it is wrong. */
  optional?: boolean;
  /** An optional group in which something has been filled in already. */
  startsOpen?: boolean;
  children: ReactNode;
}

/** Questions of a form that belong together. Its title tells fields apart that other groups have as well. */
export function FieldGroup({ title, icon, optional, startsOpen, children }: FieldGroupProps) {
  const pickLocalized = usePickLocalized();
  const titleId = useId();
  const heading = (
    <>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <h2 id={titleId} className={styles.title}>
        {title}
      </h2>
    </>
  );
  const fields = <div className={styles.fields}>{children}</div>;
  return (
    <section aria-labelledby={titleId} className={styles.group}>
      {optional ? (
        <details open={startsOpen}>
          <summary className={styles.summary}>
            {heading}
            <span className={styles.optional}>{pickLocalized('facultatif', 'optional')}</span>
            <IcRoundExpandMore className={styles.arrow} aria-hidden="true" />
          </summary>
          {fields}
        </details>
      ) : (
        <>
          <header className={styles.header}>{heading}</header>
          {fields}
        </>
      )}
    </section>
  );
}
