import IcRoundChildCare from '~icons/ic/round-child-care';
import { representedPatientProvider } from '../../account/active_patient';
import styles from './acting_for_banner.module.css';

/** Stands below the title of every page that is about the child or person for whom somebody acts. */
export function ActingForBanner() {
  const selection = representedPatientProvider((state) => state.selection);
  return (
    selection && (
      <p className={styles.banner}>
        <IcRoundChildCare />
        <span className={styles.name}>{selection.label}</span>
      </p>
    )
  );
}
