import type { UseQueryResult } from '@tanstack/react-query';
import type { ComponentType } from 'react';
import type { TimelineRow } from '../../../contract/record/record';
import { usePatientName } from '../../core/account/use_patient_name';
import { MissedReadingsCard } from '../measurements/monitoring/missed_readings_card';
import { PatientMonitoringPlans } from '../measurements/monitoring/monitoring_plans';
import { MedicationIntakeBoard } from '../pharmacy/medicines/medication_intake_board';
import { MedicalDocumentsPanel } from '../record/documents/medical_documents_panel';
import { BirthDataCard } from '../record/vaccinations/birth_data_card';
import { LastThirtyDays } from './last_thirty_days';
import { NewbornRows } from './newborn_rows';
import { useOpenReadings } from './open_readings';
import { PatientAlerts } from './patient_alerts';
import styles from './patient_panels.module.css';
import { RecordEntries } from './record_entries';

type Panel = ComponentType<{ patientId: string }>;

/** What is entered there covers the name above the page, and may be about the twin of the last one. */
const named = (View: ComponentType<{ patientId: string; name: string }>): Panel =>
  function NamedPanel({ patientId }) {
    return <View patientId={patientId} name={usePatientName(patientId, '')} />;
  };

function PlansOfPatient({ patientId }: { patientId: string }) {
  return <PatientMonitoringPlans patientId={patientId} onOpen={useOpenReadings(patientId)} />;
}

/** What the capabilities show of a patient. */
const panels: readonly Panel[] = [
  PatientAlerts,
  named(BirthDataCard),
  MissedReadingsCard,
  MedicationIntakeBoard,
  named(MedicalDocumentsPanel),
];

interface PatientPanelsProps {
  /** By which the alerts are found. */
  id: string;
  patientId: string;
  record: UseQueryResult<TimelineRow[]>;
}

/** How a patient is, and what her record says. */
export const PatientPanels = ({ id, patientId, record }: PatientPanelsProps) => (
  <div className={styles.columns}>
    <div id={id} className={styles.column}>
      {panels.map((Panel, index) => (
        <Panel key={index} patientId={patientId} />
      ))}
    </div>
    <div className={styles.column}>
      <LastThirtyDays patientId={patientId} />
      <RecordEntries of={record} />
      <NewbornRows patientId={patientId} />
      <PlansOfPatient patientId={patientId} />
    </div>
  </div>
);
