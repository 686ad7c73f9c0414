import type { CareRole } from '../../contract/care_team';
import type { LegalBasis, PrivacyScope } from '../../contract/privacy';
import type { PrivacyDecision, RecordLook, SettledRequest } from '../../contract/record_access';
import { Table } from '../engine/table';

/** A professional whom the patient has let into their record. */
export interface CareRelation {
  id: string;
  patientId: string;
  userId: string;
  role: CareRole;
  since: string;
  endedAt: string | null;
}

/** What somebody may see of a record, and why. It is never removed: it ends, or is taken back. */
export interface Consent {
  id: string;
  patientId: string;
  granteeUserId: string;
  scopes: readonly PrivacyScope[];
  purpose: string;
  legalBasis: LegalBasis;
  createdAt: string;
  expiresAt: string | null;
  revokedAt: string | null;
}

/** One look at a record, a refused one too. Lines are only ever added. */
export interface RecordAccess {
  id: string;
  patientId: string;
  /** None for what Tuvela did itself. */
  userId: string | null;
  action: RecordLook | PrivacyDecision | SettledRequest;
  /** The transcript, report, photo or share that was looked at. */
  itemId: string | null;
  purpose: string | null;
  refused: boolean;
  at: string;
}

export const createPermissionTables = () => ({
  careRelations: new Table<CareRelation>(),
  consents: new Table<Consent>(),
  recordAccesses: new Table<RecordAccess>(),
});
