import type { NewQualityControl, ResultFlag, SpecimenStatus } from '../../contract/laboratory';
import { Table } from '../engine/table';

/** What a professional asks a laboratory or an imaging centre to examine. How far it has got, its results tell. */
export interface LabOrder {
  id: string;
  patientId: string;
  prescriberUserId: string;
  category: 'BIOLOGY' | 'IMAGING';
  priority: 'ROUTINE' | 'URGENT' | 'STAT';
  /** What the prescriber tells the laboratory. */
  clinicalInfo: string | null;
  /** What the patient shows there. */
  code: string;
  /** The last day on which a laboratory can take it on. */
  validUntil: string;
  /** The laboratory that has opened it first, and to which it belongs from then on. */
  organisationId: string | null;
  orderedAt: string;
  cancelledAt: string | null;
}

export interface LabOrderItem {
  id: string;
  orderId: string;
  lineNo: number;
  testName: string;
}

/** The laboratory's own limits, under its responsibility. */
export interface LabLimits {
  referenceLow: number | null;
  referenceHigh: number | null;
  criticalLow: number | null;
  criticalHigh: number | null;
}

/** A result is never changed: what the laboratory corrects becomes its next version. */
export interface LabResult extends LabLimits {
  id: string;
  itemId: string;
  version: number;
  status: 'PRELIMINARY' | 'VALIDATED';
  valueNumeric: number | null;
  valueText: string | null;
  unit: string | null;
  flag: ResultFlag;
  isCritical: boolean;
  correctionReason: string | null;
  enteredAt: string;
  validatedAt: string | null;
}

/** A tube, a swab or whatever else was taken for an order. */
export interface Specimen {
  id: string;
  code: string;
  orderId: string;
  type: string;
  container: string | null;
  /** None when it was somebody from outside, of whom only the name may be known. */
  collectedByUserId: string | null;
  collectorName: string | null;
  collectedAt: string;
  status: SpecimenStatus;
  rejectionReason: string | null;
  /** When it was rejected after it had been received: until then it may have given results. */
  usedUntil?: string;
  /** The one that was taken in place of a rejected one. */
  replacedById: string | null;
}

/** A run of control material on an analyser. */
export interface QualityControl extends NewQualityControl {
  id: string;
  organisationId: string;
  performedAt: string;
  userId: string;
}

/** That nobody has acknowledged a critical result in time; the id is the result's. */
export interface CriticalReminder {
  id: string;
  remindedAt: string;
  /** When the care team was told as well. */
  escalatedAt: string | null;
}

/** That somebody who acted on a critical result has to hear of the one that replaces it. */
export interface ResultCorrection {
  id: string;
  /** The new one. */
  resultId: string;
  userId: string;
  seenAt: string | null;
}

/** That somebody has seen a critical result; the id is the result's. */
export interface ResultAcknowledgement {
  id: string;
  userId: string;
  note: string | null;
  at: string;
}

export const createLaboratoryTables = () => ({
  labOrders: new Table<LabOrder>(),
  labOrderItems: new Table<LabOrderItem>(),
  labResults: new Table<LabResult>(),
  specimens: new Table<Specimen>(),
  qualityControls: new Table<QualityControl>(),
  criticalReminders: new Table<CriticalReminder>(),
  resultCorrections: new Table<ResultCorrection>(),
  resultAcknowledgements: new Table<ResultAcknowledgement>(),
});
