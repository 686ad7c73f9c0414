export interface ProDossierProcedures {
  my_professional_application: { answer: ProfessionalApplicationRow };
}

/** Before the first save there is only `exists: false`. */
export interface ProfessionalApplicationRow {
  exists: boolean;
  status?: string | null;
  rejection_reason?: string | null;
  license_number?: string | null;
  licensing_body?: string | null;
  specialty?: string | null;
  zone_code?: string | null;
  languages?: string[] | null;
  details?: Record<string, unknown> | null;
}
