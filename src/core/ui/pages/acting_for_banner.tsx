import IcRoundChildCare from '~icons/ic/round-child-care';
import { useRepresentedPatient } from '../../account/active_patient';
import { useRepresentedName } from '../../account/represented_names';
import styles from './acting_for_banner.module.css';

interface ActingForBannerProps {
  /** For a page whose link can name anybody: whom it is about. */
  patientId?: string;
}

/** Stands below the title of every page that is about the child or person for whom somebody acts. */
export function ActingForBanner({ patientId }: ActingForBannerProps) {
  const selection = useRepresentedPatient();
  const name = useRepresentedName();
  if (patientId && patientId !== selection?.id) return null;
  return (
    selection && (
      <p className={styles.banner}>
        <IcRoundChildCare />
        <span className={styles.name}>{name}</span>
      </p>
    )
  );
}
