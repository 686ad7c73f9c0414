/** What somebody, or an organisation, has done in a period: figures that are counted, never entered. */
export interface ActivityReportProcedures {
  /** The caller's own work, or that of an organisation which she owns or manages. */
  activity_report: { params: ReportParams; answer: ActivityReportRow };
  /** The same organisation as its console shows it. */
  facility_admin_report: { params: ReportParams; answer: ActivityReportRow };
  /** What lies behind a figure of the caller's own report. */
  activity_report_details: {
    params: { p_code: string; p_from: string; p_to: string };
    answer: IndicatorDetailsRow;
  };
  my_report_organizations: { answer: ReportOrganisationRow[] | null };
  save_activity_report: {
    params: ReportParams & { p_summary: string | null; p_ai: boolean };
    answer: null;
  };
  /** The newest first. */
  my_activity_reports: { answer: SavedReportRow[] | null };
}

export interface ActivityReportRequests {
  'POST /reports/activity/summary': { body: SummaryRequest; answer: SummaryRow };
  'POST /reports/facility/summary': { body: SummaryRequest; answer: SummaryRow };
}

/** Calendar days in Kinshasa, both included. */
export interface ReportParams {
  p_from: string;
  p_to: string;
  /** Null for the caller's own work. */
  p_org: string | null;
}

export type IndicatorKind =
  'action' | 'late' | 'done' | 'validated' | 'in_progress' | 'pending' | 'cancelled';

export interface IndicatorRow {
  code: string;
  label_fr: string;
  label_en: string;
  kind: IndicatorKind;
  /** Null when it can't be known, which isn't zero. */
  value: number | string | null;
  /** Counted over the period, or as things stand now. */
  scope: 'period' | 'now';
  /** Of the period before. */
  previous: number | null;
  /** How it is counted. */
  definition: string;
}

export interface ActivityReportRow {
  period: { from: string; to: string; timezone: string | null };
  organization: { name: string } | null;
  professional: string | null;
  profession: string | null;
  generated_at: string | null;
  indicators: IndicatorRow[] | null;
  limits: string[] | null;
}

export interface IndicatorDetailsRow {
  /** False where only a total is known. */
  available: boolean;
  items: IndicatorItemRow[] | null;
}

export interface IndicatorItemRow {
  label: string;
  at: string | null;
  detail: string | null;
  /** Only of patients whose record the caller may open. */
  patient_id: string | null;
  appointment_id: string | null;
}

export interface ReportOrganisationRow {
  id: string;
  name: string;
}

export interface SavedReportRow {
  from: string;
  to: string;
  created_at: string;
  ai_assisted: boolean;
  summary: string | null;
  report: Pick<ActivityReportRow, 'indicators'> | null;
}

export interface SummaryRequest {
  from: string;
  to: string;
  org: string | null;
  locale: 'en' | 'fr';
}

export interface SummaryRow {
  text: string | null;
  /** A model has written it. */
  ai: boolean;
  /** Why none has, such as "AI_NOT_ENABLED". */
  note: string | null;
}
