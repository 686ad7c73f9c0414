import { useQuery } from '@tanstack/react-query';
import IcRoundChildCare from '~icons/ic/round-child-care';
import { useRepresentedPatient } from '../../account/active_patient';
import { representedPatientsProvider } from '../../account/represented_patients';
import styles from './acting_for_banner.module.css';

interface ActingForBannerProps {
  /** For a page whose link can name anybody: whom it is about. */
  patientId?: string;
}

/** Stands below the title of every page that is about the child or person for whom somebody acts. */
export function ActingForBanner({ patientId }: ActingForBannerProps) {
  const selection = useRepresentedPatient();
  // After a reload only the backend knows.
  const isUnnamed = selection !== null && !selection.label;
  const { data: family } = useQuery({ ...representedPatientsProvider, enabled: isUnnamed });
  const name = family?.find(({ patient_id }) => patient_id === selection?.id)?.full_name;
  if (patientId && patientId !== selection?.id) return null;
  return (
    selection && (
      <p className={styles.banner}>
        <IcRoundChildCare />
        <span className={styles.name}>{selection.label || name}</span>
      </p>
    )
  );
}
