import type { DuplicateRow, StaffCategory, StaffDeclarationFields, StaffStatus } from './staff';
import type { LegalStatus } from './staff_rules';

/** One declaration, from its first line to the departure: what the facility decides, and what the person answers. */

/** Why somebody is to be approved although a paper is missing; in characters. */
export const shortestException = 10;

export interface StaffDeclarationProcedures {
  /** For managers, and for the declared person herself. */
  staff_declaration_detail: { params: { p_declaration: string }; answer: StaffDeclarationDetail };
  submit_staff_declaration: {
    /** Why papers may be missing, in ten characters or more. */
    params: { p_declaration: string; p_exception_reason: string | null };
    answer: SubmissionVerdict;
  };
  decide_staff_declaration: {
    params: { p_declaration: string; p_decision: StaffDecision; p_note: string | null };
    answer: null;
  };
  set_staff_status: {
    params: { p_declaration: string; p_status: 'SUSPENDED' | 'APPROVED' | 'ENDED'; p_reason: string };
    answer: null;
  };
  move_staff: { params: { p_declaration: string; p: StaffMovement }; answer: null };
  close_traineeship: {
    params: { p_declaration: string; p_evaluation: string; p_certificate: boolean };
    answer: null;
  };
  link_staff_profile: { params: { p_declaration: string; p_user: string }; answer: null };
  add_staff_document: { params: { p_declaration: string; p: NewStaffDocument }; answer: null };
  review_staff_document: {
    params: { p_document: string; p_accept: boolean; p_note: string | null };
    answer: null;
  };
  my_staff_declarations: { answer: MyStaffDeclarationRow[] };
  claim_staff_invitation: { params: { p_code: string }; answer: { organization: string | null } };
}

export type StaffDecision = 'UNDER_REVIEW' | 'APPROVED' | 'INFO_REQUESTED' | 'REJECTED';

/** What the person has said to the engagement, and whether it still stands. */
export type EngagementStatus = 'PENDING' | 'CONFIRMED' | 'ENDED';

export interface StaffDeclarationDetail extends StaffDeclarationFields {
  id: string;
  org_id: string;
  status: StaffStatus;
  can_manage: boolean;
  /** The person's department has let her in. */
  clinical_access: boolean;
  reference: string;
  organization: string;
  department: string | null;
  supervisor: string | null;
  training_evaluation: string | null;
  certificate_issued_at: string | null;
  in_training: boolean;
  status_note: string | null;
  exception_reason: string | null;
  linked_name: string | null;
  qualification_verified: boolean;
  affiliation_status: EngagementStatus | null;
  /** For managers, until an account is linked. */
  invite_code: string | null;
  suggested_profile: { name: string; user_id: string } | null;
  duplicates: DuplicateRow[] | null;
  checklist: ChecklistEntry[] | null;
  documents: StaffDocumentRow[] | null;
  assignments: AssignmentRow[] | null;
  events: StaffEventRow[] | null;
}

export type StaffDocumentState =
  | 'MISSING'
  | 'TO_VERIFY'
  | 'ACCEPTED'
  | 'REJECTED'
  | 'EXPIRED'
  | 'REPLACED'
  | 'UNDER_REVIEW'
  | 'TO_RENEW'
  | 'CORRECTIONS_REQUIRED'
  | 'SUBMITTED';

const lackingPaperStates: readonly StaffDocumentState[] = [
  'MISSING',
  'REJECTED',
  'EXPIRED',
  'CORRECTIONS_REQUIRED',
];

/** Somebody still has to hand the paper in. */
export const isLacking = ({ mandatory, state }: Pick<ChecklistEntry, 'mandatory' | 'state'>): boolean =>
  mandatory && lackingPaperStates.includes(state);

export interface ChecklistEntry {
  requirement_id: string;
  code: string | null;
  label_fr: string;
  label_en: string;
  mandatory: boolean;
  state: StaffDocumentState;
  legal_status: LegalStatus | null;
  internal: boolean;
  expires_on: string | null;
  review_note: string | null;
  document_id: string | null;
}

export interface StaffDocumentRow {
  id: string;
  label: string;
  reference: string | null;
  status: StaffDocumentState;
  uploaded_at: string;
  uploaded_by: string | null;
  reviewed_by: string | null;
  review_note: string | null;
  /** In the bucket "staff-documents". */
  file_path: string;
}

export interface AssignmentRow {
  at: string;
  kind: 'ASSIGNMENT' | MovementKind;
  department: string | null;
  ends_on: string | null;
  note: string | null;
  by: string | null;
}

export interface StaffEventRow {
  at: string;
  action: StaffAction;
  note: string | null;
  by: string | null;
}

export type StaffAction =
  | 'CREATED'
  | 'CHANGED'
  | 'SUBMITTED'
  | 'SUBMITTED_WITH_EXCEPTION'
  | StaffDecision
  | 'SUSPENDED'
  | 'REACTIVATED'
  | 'ENDED'
  | 'MOVED'
  | 'TRAINEESHIP_CLOSED'
  | 'DOCUMENT_ADDED'
  | 'DOCUMENT_ACCEPTED'
  | 'DOCUMENT_REJECTED'
  | 'ACCOUNT_LINKED'
  | 'INVITATION_ACCEPTED'
  | 'INVITATION_DECLINED';

export type MovementKind = 'TRANSFER' | 'FUNCTION_CHANGE' | 'RENEWAL';

/** Only the field that belongs to the kind counts. */
export interface StaffMovement {
  kind: MovementKind;
  department_id: string | null;
  function_title: string;
  ends_on: string | null;
  note: string;
}

export interface SubmissionVerdict {
  ok: boolean;
  missing_fields: MissingStaffField[] | null;
  missing_documents: { label_fr: string; label_en: string }[] | null;
}

export type MissingStaffField =
  | 'category_other'
  | 'specialty'
  | 'supervisor_user_id'
  | 'supervisor_not_in_staff'
  | 'ends_on'
  | 'training_institution'
  | 'department_id';

export interface NewStaffDocument {
  requirement_id: string | null;
  label: string;
  reference: string;
  issuer: string;
  issued_on: string | null;
  expires_on: string | null;
  file_path: string;
  replaces_id: string | null;
  code: string | null;
}

export interface MyStaffDeclarationRow {
  id: string;
  organization: string;
  status: StaffStatus;
  category: StaffCategory;
  department: string | null;
  starts_on: string | null;
  ends_on: string | null;
  affiliation_status: EngagementStatus | null;
}
