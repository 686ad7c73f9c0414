import { usePickLocalized } from '../../text/language';
import styles from './patient_line.module.css';

/** Somebody whose tube or prescription lies on a bench or a counter, beside those of others. */
export interface NamedPatient {
  patient_name: string | null;
  patient_birth_year: number | string | null;
}

export function PatientLine({ patient }: { patient: NamedPatient }) {
  const pickLocalized = usePickLocalized();
  const name = patient.patient_name ?? '';
  const year = patient.patient_birth_year ?? '—';
  return (
    <p className={styles.patient}>
      {pickLocalized(`Patient\u00a0: ${name} (né(e) en ${year})`, `Patient: ${name} (born ${year})`)}
    </p>
  );
}
