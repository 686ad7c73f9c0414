import styles from './profile_header_pill.module.css';

/** A short fact on the coloured profile card. */
export const ProfileHeaderPill = ({ text }: { text: string }) => <span className={styles.pill}>{text}</span>;
