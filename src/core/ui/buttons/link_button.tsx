import type { ReactNode } from 'react';
import styles from './button.module.css';

interface LinkButtonProps {
  label: string;
  icon?: ReactNode;
  /** A call ("tel:"), a mail ("mailto:") or the address of another site. */
  href: string;
}

/** Leads out of the application. Another site opens beside it, and learns nothing of where somebody came from. */
export const LinkButton = ({ label, icon, href }: LinkButtonProps) => (
  <a
    className={`${styles.button} ${styles.outlined} ${styles.link}`}
    href={href}
    {...(/^https?:/i.test(href) && { target: '_blank', rel: 'noopener noreferrer' })}
  >
    <span className={styles.content}>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <span>{label}</span>
    </span>
  </a>
);
