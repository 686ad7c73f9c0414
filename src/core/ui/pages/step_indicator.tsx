import styles from './step_indicator.module.css';

interface StepIndicatorProps {
  titles: readonly string[];
  /** Counted from 0. */
  current: number;
}

/** Which step of a task shows, and how many there are. */
export const StepIndicator = ({ titles, current }: StepIndicatorProps) => (
  <span
    className={styles.room}
    role="img"
    aria-label={`${current + 1} / ${titles.length}, ${titles[current] ?? ''}`}
  >
    <span className={styles.steps}>
      {titles.map((title, step) => (
        <span key={title} className={step <= current ? styles.reached : styles.waiting} />
      ))}
    </span>
    <span className={styles.line}>
      <span className={styles.title}>{titles[current]}</span>
      <span className={styles.count}>
        {current + 1} / {titles.length}
      </span>
    </span>
  </span>
);
