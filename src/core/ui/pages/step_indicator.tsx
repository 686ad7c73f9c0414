import IcRoundCheck from '~icons/ic/round-check';
import styles from './step_indicator.module.css';

interface StepIndicatorProps {
  titles: readonly string[];
  /** Counted from 0. */
  current: number;
}

const stateOf = (step: number, current: number) => {
  if (step === current) return 'current';
  return step < current ? 'done' : 'waiting';
};

/** How far the person has come in a wizard. */
export const StepIndicator = ({ titles, current }: StepIndicatorProps) => (
  <div
    className={styles.room}
    role="img"
    aria-label={`${current + 1} / ${titles.length} : ${titles[current] ?? ''}`}
  >
    <div className={styles.steps}>
      {titles.map((title, step) => (
        <span key={title} className={styles.step} data-state={stateOf(step, current)}>
          <span className={styles.circle}>{step < current ? <IcRoundCheck /> : step + 1}</span>
          <span className={styles.title}>{title}</span>
        </span>
      ))}
    </div>
    <span className={styles.alone}>{titles[current]}</span>
  </div>
);
