/** The documents that a facility hands to an authority; each is a version of its own, and is validated before it goes out. */
export interface FacilityExportProcedures {
  /**
   * Answers the document's content. While nothing in it has changed, every manager gets the same version again, also
   * once it has been validated.
   */
  facility_export: {
    params: {
      p_org: string;
      p_kind: ExportKind;
      p_format: ExportFormat;
      /** Calendar days; only for a periodic report. */
      p_from: string | null;
      p_to: string | null;
    };
    answer: ExportRow;
  };
  /** The newest first. */
  facility_exports: { params: { p_org: string }; answer: FacilityExportRow[] | null };
  /** Refused to its author as long as the facility has another manager. */
  validate_facility_export: { params: { p_export: string; p_note: string }; answer: null };
}

export type ExportFormat = 'PDF' | 'CSV';

export type ExportKind =
  | 'IDENTITY_SHEET'
  | 'SERVICES'
  | 'STAFF_LIST'
  | 'DOCUMENTS_STATUS'
  | 'BEDS'
  | 'TRAINEESHIP'
  | 'PERIODIC_REPORT';

/** What every document holds beside its content, whose names are read as titles. */
export interface ExportRow {
  export_id: string;
  kind: ExportKind;
  version: number;
  generated_at: string;
  generated_by: string | null;
  template_notice: string;
  [title: string]: unknown;
}

export interface FacilityExportRow {
  id: string;
  kind: ExportKind;
  version: number;
  format: ExportFormat;
  generated_at: string;
  generated_by_name: string | null;
  period_from: string | null;
  period_to: string | null;
  validated_at: string | null;
  validated_by_name: string | null;
}
