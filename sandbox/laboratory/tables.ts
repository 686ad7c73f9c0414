import { Table } from '../engine/table';

/** What a professional asks a laboratory or an imaging centre to examine. How far it has got, its results tell. */
export interface LabOrder {
  id: string;
  patientId: string;
  prescriberUserId: string;
  category: 'BIOLOGY' | 'IMAGING';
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
  flag: 'NORMAL' | 'LOW' | 'HIGH' | 'NOT_APPLICABLE';
  isCritical: boolean;
  correctionReason: string | null;
  validatedAt: string | null;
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
  resultAcknowledgements: new Table<ResultAcknowledgement>(),
});
