import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import styles from './error_banner.module.css';

/** What went wrong, above the form or list that it concerns; it is read out when it appears. */
export const ErrorBanner = ({ message }: { message: string }) => (
  <div className={styles.banner} role="alert">
    <IcRoundErrorOutline aria-hidden="true" />
    <p>{message}</p>
  </div>
);
