export interface FacilityProcedures {
  my_organization_applications: { answer: OrganisationApplicationRow[] | null };
}

export interface OrganisationApplicationRow {
  org_id: string;
  type: string;
  status: string | null;
  zone_code: string | null;
  legal_name: string;
  address: string | null;
  phone: string | null;
  registration_number: string | null;
  details: Record<string, unknown> | null;
}
