import type { ComponentType } from 'react';
import { MedicalDocumentsPanel } from '../record/documents/medical_documents_panel';
import { BirthDataCard } from '../record/vaccinations/birth_data_card';

/** What the capabilities show of a patient, in this order: what needs somebody to act comes first. */
export const patientPanels: readonly ComponentType<{ patientId: string }>[] = [
  BirthDataCard,
  MedicalDocumentsPanel,
];
