import type { ReactNode } from 'react';
import styles from './profile_header_line.module.css';

/** A contact detail on the coloured profile card. */
export const ProfileHeaderLine = ({ icon, text }: { icon: ReactNode; text: string }) => (
  <p className={styles.line}>
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
    <span className={styles.text}>{text}</span>
  </p>
);
