import type { ReactNode } from 'react';
import styles from './profile_header_line.module.css';

/** A contact detail of who is signed in. */
export const ProfileHeaderLine = ({ icon, text }: { icon: ReactNode; text: string }) => (
  <span className={styles.line}>
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
    <span className={styles.text}>{text}</span>
  </span>
);
