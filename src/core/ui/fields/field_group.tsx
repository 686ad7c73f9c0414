import { type ReactNode, useId } from 'react';
import styles from './field_group.module.css';

interface FieldGroupProps {
  title: string;
  icon?: ReactNode;
  /** A small button for the whole group, at the end of its title. */
  action?: ReactNode;
  children: ReactNode;
}

/** Questions of a form that belong together. Its title tells fields apart that other groups have as well. */
export function FieldGroup({ title, icon, action, children }: FieldGroupProps) {
  const titleId = useId();
  return (
    <section aria-labelledby={titleId} className={styles.group}>
      <header className={styles.header}>
        {icon && (
          <span className={styles.icon} aria-hidden="true">
            {icon}
          </span>
        )}
        <h2 id={titleId} className={styles.title}>
          {title}
        </h2>
        {action}
      </header>
      <div className={styles.fields}>{children}</div>
    </section>
  );
}
