import type { Verdict } from '../refusal_code';

/** In days; a child's things are shared for less. */
export const longestShare = 365;

/** Who else may read one transcript or report, and who has. All of it is the patient's own matter. */
export interface ShareProcedures {
  my_item_shares: { params: { p_patient: string }; answer: ItemShareRow[] | null };
  /** An answer without `ok` is a yes. */
  share_item: {
    params: { p_patient: string; p_item_type: ItemType; p_item: string; p_grantee: string; p_days: number };
    answer: Verdict | null;
  };
  revoke_item_share: { params: { p_share: string }; answer: null };
  minor_rights_summary: { params: { p_patient: string }; answer: MinorRightsRow | null };
  /** The newest first. */
  item_access_history: { params: { p_patient: string; p_limit: number }; answer: ItemAccessRow[] | null };
}

export type ItemType = 'TRANSCRIPT' | 'REPORT';

export interface ItemShareRow {
  id: string;
  item_type: string;
  grantee: string;
  active: boolean;
  expires_at: string;
}

export interface MinorRightsRow {
  is_minor: boolean;
  /** None when only the usual limit holds. */
  share_max_days: number | null;
  /** The day on which a child becomes the owner of the record. */
  majority_on: string | null;
}

export interface ItemAccessRow {
  who: string;
  is_me: boolean;
  action: string;
  /** "DENIED" for a refused attempt. */
  outcome: string;
  at: string;
}
