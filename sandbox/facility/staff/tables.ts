import type {
  StaffCategory,
  StaffDeclarationFields,
  StaffRelation,
  StaffStatus,
} from '../../../contract/facility/staff';
import type {
  AssignmentRow,
  StaffAction,
  StaffDocumentState,
} from '../../../contract/facility/staff_declarations';
import type { LegalStatus } from '../../../contract/facility/staff_rules';
import { Table } from '../../engine/table';

/** One person, as a facility has declared her. What opens to her stands in the affiliation. */
export interface StaffDeclaration extends StaffDeclarationFields {
  id: string;
  organisationId: string;
  /** What people name it by: "DP-00012". */
  reference: string;
  status: StaffStatus;
  statusNote: string | null;
  statusSince: string;
  exceptionReason: string | null;
  inTraining: boolean;
  trainingEvaluation: string | null;
  certificateIssuedAt: string | null;
  /** Whoever enters it is the declared person. */
  inviteCode: string;
  /** The engagement of the linked account; a declined one links nobody. */
  affiliationId: string | null;
}

export interface StaffDocument {
  id: string;
  declarationId: string;
  ruleId: string | null;
  label: string;
  reference: string | null;
  issuer: string | null;
  issuedOn: string | null;
  expiresOn: string | null;
  /** As it was left; whether it has expired since then depends on the day. */
  status: Exclude<StaffDocumentState, 'MISSING' | 'EXPIRED' | 'TO_RENEW'>;
  filePath: string;
  uploadedAt: string;
  uploadedByUserId: string;
  reviewedByUserId: string | null;
  reviewNote: string | null;
}

export interface StaffAssignment {
  id: string;
  declarationId: string;
  kind: AssignmentRow['kind'];
  departmentId: string | null;
  endsOn: string | null;
  note: string | null;
  userId: string;
  at: string;
}

/** Lines are only ever added. */
export interface StaffEvent {
  id: string;
  declarationId: string;
  action: StaffAction;
  note: string | null;
  userId: string;
  at: string;
}

export interface StaffDocumentRule {
  id: string;
  /** None for the platform's own. */
  organisationId: string | null;
  code: string | null;
  labelFr: string;
  labelEn: string;
  mandatory: boolean;
  active: boolean;
  legalStatus: LegalStatus | null;
  categories: StaffCategory[];
  relations: StaffRelation[];
  hasExpiry: boolean;
  sourceNote: string;
}

export const createStaffTables = () => ({
  staffDeclarations: new Table<StaffDeclaration>(),
  staffDocuments: new Table<StaffDocument>(),
  staffAssignments: new Table<StaffAssignment>(),
  staffEvents: new Table<StaffEvent>(),
  staffDocumentRules: new Table<StaffDocumentRule>(),
});
