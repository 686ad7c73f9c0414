import styles from './day_separator_pill.module.css';

/** The day above its first message. */
export const DaySeparatorPill = ({ text }: { text: string }) => <p className={styles.pill}>{text}</p>;
