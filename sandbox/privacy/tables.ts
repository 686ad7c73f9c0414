import type { LegalBasis, PrivacyRequestKind } from '../../contract/privacy';
import { Table } from '../engine/table';

/** What somebody asks about her data; Tuvela answers in writing. */
export interface PrivacyRequest {
  id: string;
  /** The account's id where there is no medical record. */
  patientId: string;
  kind: PrivacyRequestKind;
  status: 'SUBMITTED' | 'IN_REVIEW' | 'COMPLETED' | 'PARTIALLY_COMPLETED' | 'REJECTED' | 'CANCELLED';
  details: string | null;
  response: string | null;
  /** What a refusal rests on. */
  legalBasis: LegalBasis | null;
  createdAt: string;
  dueAt: string;
}

/** A relative who helps. Without a name the invitation hasn't been answered. */
export interface Caregiver {
  id: string;
  patientId: string;
  name: string | null;
  revokedAt: string | null;
}

export const createPrivacyTables = () => ({
  privacyRequests: new Table<PrivacyRequest>(),
  caregivers: new Table<Caregiver>(),
});
