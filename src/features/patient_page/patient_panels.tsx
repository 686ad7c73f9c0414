import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import type { ComponentType } from 'react';
import type { TimelineRow } from '../../../contract/record/record';
import { measurementSummaryProvider } from '../measurements/monitoring/follow_up_summary';
import { MissedReadingsCard } from '../measurements/monitoring/missed_readings_card';
import { PatientMonitoringPlans } from '../measurements/monitoring/monitoring_plans';
import { adherenceBoardProvider, MedicationIntakeBoard } from '../pharmacy/medicines/medication_intake_board';
import { MedicalDocumentsPanel } from '../record/documents/medical_documents_panel';
import { BirthDataCard } from '../record/vaccinations/birth_data_card';
import { LastThirtyDays } from './last_thirty_days';
import { NewbornRows } from './newborn_rows';
import { useOpenReadings } from './open_readings';
import { PatientAlerts } from './patient_alerts';
import styles from './patient_panels.module.css';
import { RecordEntries } from './record_entries';

type Panel = ComponentType<{ patientId: string }>;

function PlansOfPatient({ patientId }: { patientId: string }) {
  return <PatientMonitoringPlans patientId={patientId} onOpen={useOpenReadings(patientId)} />;
}

/** What needs somebody to act, and who lies in the same bed. */
const urgentPanels: readonly Panel[] = [PatientAlerts, NewbornRows, MissedReadingsCard];

/** What is looked up now and then, and often empty. */
const quietPanels: readonly Panel[] = [PlansOfPatient, MedicalDocumentsPanel, BirthDataCard];

interface PatientPanelsProps {
  patientId: string;
  record: UseQueryResult<TimelineRow[]>;
}

/** What the capabilities show of a patient: what needs somebody to act comes first, and what holds nothing last. */
export function PatientPanels({ patientId, record }: PatientPanelsProps) {
  const intake = useQuery(adherenceBoardProvider(patientId));
  const pressure = useQuery(measurementSummaryProvider(patientId, 'BLOOD_PRESSURE'));
  const pulse = useQuery(measurementSummaryProvider(patientId, 'HEART_RATE'));
  const hasTreatments = intake.isError || Boolean(intake.data?.length);
  const hasReadings = [pressure, pulse].some(({ data }) => data?.count !== 0);
  const days = <LastThirtyDays key="days" patientId={patientId} />;
  const entries = <RecordEntries key="entries" of={record} />;
  const column = (panels: readonly Panel[]) => (
    <div className={styles.column}>
      {panels.map((Panel, index) => (
        <Panel key={index} patientId={patientId} />
      ))}
    </div>
  );
  return (
    <div className={styles.columns}>
      {column(hasTreatments ? [...urgentPanels, MedicationIntakeBoard] : urgentPanels)}
      {hasReadings || hasTreatments ? [days, entries] : [entries, days]}
      {column(hasTreatments ? quietPanels : [...quietPanels, MedicationIntakeBoard])}
    </div>
  );
}
