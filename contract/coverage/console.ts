import type { EnrolmentStage } from './memberships';
import type { ComplaintStatus } from './my_coverage';

/** What an organisation that takes part in health coverage works with. */
export interface CoverageConsoleProcedures {
  /** Only those that the caller owns or manages. */
  my_coverage_orgs: { answer: CoverageOrganisation[] | null };

  /** What an insurer or mutual has been asked for; what waits for an answer stands first. */
  insurer_enrollment_board: { params: { p_org: string }; answer: EnrolmentBoardRow[] | null };
  set_enrollment_stage: {
    params: { p_member: string; p_stage: EnrolmentMove; p_note: string | null };
    answer: null;
  };

  insurer_complaints: { params: { p_org: string }; answer: CoverageComplaintRow[] | null };
  answer_coverage_complaint: {
    params: { p_complaint: string; p_answer: string; p_close: boolean };
    answer: null;
  };
}

export interface CoverageOrganisation {
  id: string;
  name: string;
  /** Mutuals are insurers too; whatever else it says is a care provider. */
  kind: 'INSURER' | 'PROVIDER';
}

/** Steps that an organisation takes before it activates a membership or refuses it. */
export type EnrolmentMove = Extract<
  EnrolmentStage,
  'IN_REVIEW' | 'DOCUMENTS_REQUESTED' | 'ACCEPTED' | 'AWAITING_PAYMENT'
>;

export interface EnrolmentBoardRow {
  member_id: string;
  beneficiary: string | null;
  member_number: string | null;
  stage: EnrolmentStage;
  offer: string | null;
  created_at: string;
  last_note: string | null;
}

export interface CoverageComplaintRow {
  id: string;
  subject: string;
  /** "OPEN" and "IN_PROGRESS" can be answered. */
  status: ComplaintStatus;
  member_number: string | null;
  by: string | null;
  created_at: string | null;
  message: string;
  answer: string | null;
}
