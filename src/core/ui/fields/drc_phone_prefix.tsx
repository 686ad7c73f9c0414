import IcRoundPhone from '~icons/ic/round-phone';
import styles from './drc_phone_prefix.module.css';

/** Shows that only the national digits are typed. */
export const DrcPhonePrefix = () => (
  <span className={styles.prefix}>
    <IcRoundPhone aria-hidden="true" />
    🇨🇩 +243
  </span>
);
