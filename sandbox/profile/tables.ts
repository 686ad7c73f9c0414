import type { LinkStatus, Relationship } from '../../contract/family';
import { Table } from '../engine/table';

export const sexes = ['FEMALE', 'MALE', 'INTERSEX', 'UNDISCLOSED'] as const;

/** Somebody with a medical record: an account holder, or a child or another person represented by one. */
export interface Patient {
  id: string;
  /** None for who has no account of their own. */
  userId: string | null;
  /** "TVL-" and eight digits. */
  recordNumber: string;
  fullName: string;
  dateOfBirth: string;
  sex: (typeof sexes)[number];
  zoneCode: string | null;
  addressDetail: string | null;
  addressLine: string | null;
  emergencyContact: EmergencyContact | null;
  heightCm: number | null;
  bloodGroup: string | null;
  bloodGroupVerifiedAt: string | null;
  createdAt: string;
  /** Nobody is reminded of what she would need. */
  hasDied?: boolean;
}

export interface EmergencyContact {
  name: string;
  relation: string | null;
  phone: string | null;
  address: string | null;
}

/** A parent or legal representative who acts for a patient once an agent has verified the link. */
export interface Guardianship {
  id: string;
  guardianUserId: string;
  patientId: string;
  relationship: Relationship;
  status: LinkStatus;
  rejectionReason: string | null;
  /** In the bucket "compliance-documents". */
  proofPath: string | null;
  createdAt: string;
}

/** Names are changed by an agent, who compares them with a document. */
export interface NameChangeRequest {
  id: string;
  userId: string;
  lastName: string;
  middleName: string | null;
  firstName: string;
  reason: string;
  status: 'PENDING' | 'ACCEPTED' | 'REJECTED';
  createdAt: string;
}

export const createProfileTables = () => ({
  nameChangeRequests: new Table<NameChangeRequest>(),
  patients: new Table<Patient>(),
  guardianships: new Table<Guardianship>(),
});
