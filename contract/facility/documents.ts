/** The papers that a facility owes the operator's team, with where each one stands. */
export interface FacilityDocumentProcedures {
  facility_documents_board: { params: { p_org: string }; answer: FacilityDocumentRow[] | null };
}

export type FacilityDocumentState =
  | 'MISSING'
  | 'SUBMITTED'
  | 'UNDER_REVIEW'
  | 'ACCEPTED'
  | 'REJECTED'
  | 'CORRECTIONS_REQUIRED'
  | 'EXPIRED'
  | 'TO_RENEW';

/** From so many days before its end a paper is to be renewed. */
export const paperNotice = 60;

export interface FacilityDocumentRow {
  requirement_code: string;
  label_fr: string;
  label_en: string;
  mandatory: boolean;
  has_expiry: boolean;
  state: FacilityDocumentState;
  /** A calendar day. */
  expires_on: string | null;
  days_left: number | null;
  number: string | null;
  issuing_authority: string | null;
  /** What the reviewer has written. */
  review_notes: string | null;
  /** How many have been sent. */
  versions: number;
  /** Whether the law really asks for it; "CONFIRMED" once that is sure. */
  legal_validation_status: 'CONFIRMED' | 'TO_CONFIRM' | null;
}
