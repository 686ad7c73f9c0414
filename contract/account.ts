export interface FoundationProcedures {
  my_home_summary: { answer: HomeSummaryRow | null };
  my_workspace: { answer: WorkspaceRow };
}

export interface HomeSummaryRow {
  full_name: string | null;
  email: string | null;
  phone: string | null;
  photo_path: string | null;
  account_kind: string | null;
  verified: boolean | null;
  age: number | null;
  sex: string | null;
  zone_label: string | null;
  address_detail: string | null;
  address_line: string | null;
  patient_id: string | null;
}

export interface WorkspaceRow {
  verified_professional: boolean | null;
  mfa_ok: boolean | null;
  roles: string[] | null;
  can_prescribe: boolean | null;
  eligible_responder: boolean | null;
  responder_available: boolean | null;
  departments: { department_id: string; name: string; org_name: string }[] | null;
  organizations: { org_id: string; name: string; type: string; verified: boolean | null }[] | null;
}
