import type { EntrySource } from '../../contract/record/record';
import { Table } from '../engine/table';

/** What all entries of a record have in common. */
export interface Entry {
  id: string;
  patientId: string;
  source: EntrySource;
  /** Nothing is ever deleted: a wrong entry stays, marked as such. */
  status: 'ACTIVE' | 'ENTERED_IN_ERROR' | 'SUPERSEDED';
  enteredByUserId: string | null;
  createdAt: string;
}

export interface Allergy extends Entry {
  substance: string;
  category: string;
  reaction: string | null;
  /** "CONFIRMED" once a professional has said so. */
  verification: 'CONFIRMED' | null;
}

/** A condition, an operation, something in the family. */
export interface HistoryItem extends Entry {
  category: string;
  description: string;
  /** A calendar day. */
  startDate: string | null;
}

export interface HospitalStay extends Entry {
  facilityName: string;
  reason: string;
  admittedAt: string;
  dischargedAt: string | null;
}

export interface CovidTest extends Entry {
  testedOn: string;
  result: 'NEGATIVE' | 'POSITIVE';
  testType: string | null;
  hospitalized: boolean | null;
  facility: string | null;
}

/** A file from outside, in the bucket "medical-documents". */
export interface MedicalDocument extends Entry {
  path: string;
  title: string;
  type: string;
  sha256: string;
}

/** What a professional has written down in a word or two: a consultation, a diagnosis, a procedure. */
export interface ClinicalEvent extends Entry {
  type: 'ENCOUNTER' | 'DIAGNOSIS' | 'SYMPTOM' | 'PROCEDURE';
  label: string;
  occurredAt: string;
  /** Of a diagnosis that was looked up in the international classification. */
  coding?: { code: string; system: 'ICD10' | 'ICD11'; isConfirmed: boolean };
}

export interface Vaccination extends Entry {
  /** None for a vaccination outside the official schedule, which has a name instead. */
  vaccineCode: string | null;
  name: string | null;
  doseNumber: number | null;
  administeredOn: string;
  lot: string | null;
  center: string | null;
  administeredByName: string | null;
  verification: 'CONFIRMED' | null;
}

/** Why a planned dose isn't given, or not yet. */
export interface VaccinationDeferral {
  id: string;
  patientId: string;
  vaccineCode: string;
  doseNumber: number;
  kind: 'DEFERRAL' | 'CONTRAINDICATION';
  reason: string;
  until: string | null;
  createdAt: string;
}

/** The id is the patient's. */
export interface BirthRecord {
  id: string;
  gestationalAgeDays: number | null;
  weightG: number | null;
  lengthCm: number | null;
  headCircumferenceCm: number | null;
  apgar: [one: number | null, five: number | null, ten: number | null];
  neonatalHistory: string;
  enteredByProfessional: boolean;
}

/** The code that a patient shows at a desk; it ends by itself. */
export interface RecordShare {
  id: string;
  patientId: string;
  code: string;
  expiresAt: string;
}

/** That parents have heard of something; the id says of which child, and what. */
export interface ChildReminder {
  id: string;
  at: string;
}

export const createRecordTables = () => ({
  childReminders: new Table<ChildReminder>(),
  allergies: new Table<Allergy>(),
  medicalHistory: new Table<HistoryItem>(),
  hospitalStays: new Table<HospitalStay>(),
  covidTests: new Table<CovidTest>(),
  medicalDocuments: new Table<MedicalDocument>(),
  clinicalEvents: new Table<ClinicalEvent>(),
  vaccinations: new Table<Vaccination>(),
  vaccinationDeferrals: new Table<VaccinationDeferral>(),
  birthRecords: new Table<BirthRecord>(),
  recordShares: new Table<RecordShare>(),
});
