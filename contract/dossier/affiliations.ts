import type { Verdict } from '../refusal_code';

/** Who works where: one side says so, and the other one confirms it. */

export interface AffiliationProcedures {
  my_affiliations: { answer: MyAffiliationRow[] };
  org_staff: { params: { p_org: string }; answer: StaffRow[] };
  /** Only for the side that didn't ask. */
  answer_affiliation: { params: { p_affiliation: string; p_accept: boolean }; answer: null };
  declare_staff: {
    params: PositionParams & { p_org: string; p_license_number: string; p_profession: string };
    answer: Verdict;
  };
  search_organizations: { params: { p_query: string }; answer: OrganisationFoundRow[] };
  declare_affiliation: { params: PositionParams & { p_org: string }; answer: Verdict };
}

export interface PositionParams {
  /** The department. */
  p_service: string | null;
  p_function: string | null;
}

export interface AffiliationRow {
  affiliation_id: string;
  service: string | null;
  function_title: string | null;
  status: string;
  initiated_by: 'ORGANIZATION' | 'PROFESSIONAL';
}

export interface MyAffiliationRow extends AffiliationRow {
  org_name: string;
}

export interface StaffRow extends AffiliationRow {
  full_name: string | null;
  license_number: string | null;
}

export interface OrganisationFoundRow {
  org_id: string;
  legal_name: string;
  zone_label: string | null;
  verified: boolean;
}
