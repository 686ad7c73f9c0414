import IcRoundCheck from '~icons/ic/round-check';
import styles from './step_indicator.module.css';

interface StepIndicatorProps {
  titles: readonly string[];
  /** Counted from 0. */
  current: number;
}

/** Which step of a task shows, which ones are done, and which are still to come. */
export const StepIndicator = ({ titles, current }: StepIndicatorProps) => (
  <span
    className={styles.steps}
    role="img"
    aria-label={`${current + 1} / ${titles.length} : ${titles[current] ?? ''}`}
  >
    {titles.map((title, step) => (
      <span
        key={title}
        className={styles.step}
        data-reached={step <= current}
        data-current={step === current}
      >
        <span className={styles.circle}>{step < current ? <IcRoundCheck /> : step + 1}</span>
        <span className={styles.title}>{title}</span>
      </span>
    ))}
  </span>
);
