import type { PlanSource, PlanStatus } from '../../contract/pharmacy/my_medicines';
import type { OrderStatus } from '../../contract/pharmacy/orders';
import type { PrescriptionStatus } from '../../contract/pharmacy/prescriptions';
import type {
  MedicineAdditionField,
  MedicineRoute,
  ProductKind,
  RdcStatus,
} from '../../contract/pharmacy/registry';
import { Table } from '../engine/table';

/** One product of the national registry. */
export interface MedicineProduct {
  id: string;
  /** The registry's own, such as "PARA-500-CP". */
  code: string;
  brandName: string | null;
  /** The international name of what is in it. */
  dci: string | null;
  strength: string | null;
  form: string | null;
  route: MedicineRoute | null;
  presentation: string | null;
  /** "MEDICINE" or what else the registry lists, such as a device. */
  kind: ProductKind;
  rdcStatus: RdcStatus;
  rdcAmmNumber: string | null;
  /** Calendar days. */
  rdcAmmRegisteredOn: string | null;
  rdcAmmExpiresOn: string | null;
  therapeuticClass: string | null;
  /** Where its active ingredient stands in the national list of essential medicines. */
  essentialSection: string | null;
  manufacturer: string | null;
}

/** That somebody misses a product in the registry. */
export interface MedicineAddition {
  id: string;
  requesterUserId: string;
  organisationId: string | null;
  product: Record<MedicineAdditionField, string>;
  sources: string;
  status: 'REQUESTED' | 'ACCEPTED' | 'REJECTED';
  createdAt: string;
}

/** What the safety checks of prescriptions do, and the service that signs them. */
export interface PrescriptionServices {
  id: string;
  checks: keyof typeof checkStates;
  signature: keyof typeof signatureStates;
}

export const checkStates = {
  WORKING: 'Checks look at every line',
  FAILING: 'Checks fail',
  SILENT: 'Checks never answer',
};

export const signatureStates = {
  REAL: 'Signatures are valid',
  TEST: 'Signatures are test signatures',
  NOT_CONFIGURED: 'There is no service that signs',
  FAILING: 'Signing fails',
  SILENT: 'Signing never answers',
};

export interface Prescription {
  id: string;
  patientId: string;
  prescriberUserId: string;
  status: PrescriptionStatus;
  createdAt: string;
}

/** What was frozen before a signature. A change makes a new one. */
export interface PrescriptionVersion {
  id: string;
  prescriptionId: string;
  status: 'DRAFT' | 'SIGNED';
  /** A calendar day; it is valid until that day ends. */
  validUntil: string;
  sha256: string;
  signedAt: string | null;
  /** Signed by a service that only tries signatures out. */
  isTestSignature: boolean;
  /** What the patient's code holds; none before the signature. */
  qrToken: string | null;
}

/** One medicine of a version, named exactly as it was written. */
export interface PrescriptionItem {
  id: string;
  /** Empty once another medicine has taken its place. */
  versionId: string;
  lineNo: number;
  /** None for what was written by hand, which then has a reason. */
  catalogId: string | null;
  offCatalogReason: string | null;
  medicationName: string;
  strength: string | null;
  form: string | null;
  doseText: string;
  frequencyText: string;
  timesPerDay: number;
  /** "08:00" */
  doseTimes: string[];
  durationDays: number | null;
  quantity: number;
  quantityUnit: string;
}

/** What a pharmacy has handed out of one line. */
export interface Dispensation {
  id: string;
  itemId: string;
  organisationId: string;
  userId: string;
  /** None where it was sold without being taken from the stock that Tuvela keeps. */
  lotId: string | null;
  quantity: number;
  at: string;
}

export type Availability = 'AVAILABLE' | 'TEMP_UNAVAILABLE' | 'UNAVAILABLE';

/** What a pharmacy sells. Catalogue and past orders keep what it no longer sells. */
export interface PharmacyProduct {
  id: string;
  organisationId: string;
  catalogId: string | null;
  name: string;
  dci: string | null;
  strength: string | null;
  form: string | null;
  presentation: string | null;
  unitPriceMinor: number;
  currency: 'CDF' | 'USD';
  /** What the pharmacy says that it has; its lots say what it really has. */
  declaredQuantity: number | null;
  availability: Availability;
  location: string | null;
  active: boolean;
}

export interface InventoryLot {
  id: string;
  productId: string;
  lotNumber: string;
  /** A calendar day. */
  expiresOn: string;
  quantity: number;
}

/** A line of a prescription, as it was ordered; its price stays, whatever the shop asks later. */
export interface OrderedItem {
  itemId: string;
  quantity: number;
  unitPriceMinor: number | null;
  /** Which of the pharmacy's products has that price. */
  productName?: string | null;
}

/** Lines of a prescription that a patient has asked a pharmacy to keep or to bring. */
export interface PharmacyOrder {
  id: string;
  prescriptionId: string;
  organisationId: string;
  requesterUserId: string;
  items: OrderedItem[];
  status: OrderStatus;
  deliveryMode: 'PICKUP' | 'DELIVERY';
  zoneCode: string | null;
  address: string | null;
  phone: string | null;
  totalMinor: number | null;
  currency: 'CDF' | 'USD';
  /** What the pharmacy has written to her. */
  note: string | null;
  createdAt: string;
}

/** A treatment that somebody takes, prescribed or declared by herself. */
export interface MedicationPlan {
  id: string;
  patientId: string;
  /** The line of the prescription that it comes from. */
  prescriptionItemId: string | null;
  medicationName: string;
  strength: string | null;
  form: string | null;
  doseText: string;
  frequencyText: string | null;
  source: PlanSource;
  status: PlanStatus;
  /** Calendar days. */
  startDate: string | null;
  endDate: string | null;
  /** Begun in the middle of a day, a treatment ends in the middle of one; none where only the day is known. */
  lastDoseAt?: string | null;
  reminderTimes: string[];
  createdAt: string;
}

/** One dose of a treatment. Whoever records it, the patient or a nurse, records it for both. */
export interface MedicationDose {
  id: string;
  planId: string;
  patientId: string;
  scheduledAt: string;
  status: 'SCHEDULED' | 'TAKEN' | 'TAKEN_LATE' | 'SKIPPED' | 'MISSED' | 'CANCELLED';
  takenAt: string | null;
  skipReason: string | null;
  /** Whether its hour has been told, or was past before it was planned. */
  isReminded: boolean;
  recordedByUserId: string | null;
  /** By this the phone that recorded it names the record; sent again, it is still the same one. */
  clientEventId: string | null;
}

/** A pharmacy's question to a prescriber whether it may hand out another medicine. */
export interface SubstitutionRequest {
  id: string;
  patientId: string;
  prescriberUserId: string;
  organisationId: string;
  /** The line of the prescription that the pharmacy hasn't got. */
  itemId: string;
  proposedName: string;
  reason: string;
  status: 'REQUESTED' | 'ACCEPTED' | 'REJECTED';
  createdAt: string;
}

/** A side effect that a patient has told her care team of. */
export interface AdverseEvent {
  id: string;
  patientId: string;
  planId: string | null;
  description: string;
  severity: 'MILD' | 'MODERATE' | 'SEVERE';
  reportedAt: string;
  reviewedByUserId: string | null;
  review: string | null;
}

/** That several doses in a row were missed. */
export interface AdherenceAlert {
  id: string;
  patientId: string;
  planId: string;
  raisedAt: string;
  acknowledgedByUserId: string | null;
  note: string | null;
}

export const createPharmacyTables = () => ({
  medicineProducts: new Table<MedicineProduct>(),
  medicineAdditions: new Table<MedicineAddition>(),
  prescriptionServices: new Table<PrescriptionServices>(),
  prescriptions: new Table<Prescription>(),
  prescriptionVersions: new Table<PrescriptionVersion>(),
  prescriptionItems: new Table<PrescriptionItem>(),
  dispensations: new Table<Dispensation>(),
  pharmacyProducts: new Table<PharmacyProduct>(),
  inventoryLots: new Table<InventoryLot>(),
  pharmacyOrders: new Table<PharmacyOrder>(),
  medicationPlans: new Table<MedicationPlan>(),
  medicationDoses: new Table<MedicationDose>(),
  substitutionRequests: new Table<SubstitutionRequest>(),
  adverseEvents: new Table<AdverseEvent>(),
  adherenceAlerts: new Table<AdherenceAlert>(),
});
