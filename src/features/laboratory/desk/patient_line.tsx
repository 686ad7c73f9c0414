import { usePickLocalized } from '../../../core/text/language';
import type { ExaminedPatient } from './opened_order';
import styles from './patient_line.module.css';

export function PatientLine({ patient }: { patient: ExaminedPatient }) {
  const pickLocalized = usePickLocalized();
  const name = patient.patient_name ?? '';
  const year = patient.patient_birth_year ?? '—';
  return (
    <p className={styles.patient}>
      {pickLocalized(`Patient\u00a0: ${name} (né(e) en ${year})`, `Patient: ${name} (born ${year})`)}
    </p>
  );
}
