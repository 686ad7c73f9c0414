import type { ComponentType } from 'react';
import { MissedReadingsCard } from '../measurements/monitoring/missed_readings_card';
import { MedicationIntakeBoard } from '../pharmacy/medicines/medication_intake_board';
import { MedicalDocumentsPanel } from '../record/documents/medical_documents_panel';
import { BirthDataCard } from '../record/vaccinations/birth_data_card';
import { PatientAlerts } from './patient_alerts';

/** What the capabilities show of a patient, in this order: what needs somebody to act comes first. */
export const patientPanels: readonly ComponentType<{ patientId: string }>[] = [
  PatientAlerts,
  BirthDataCard,
  MissedReadingsCard,
  MedicationIntakeBoard,
  MedicalDocumentsPanel,
];
