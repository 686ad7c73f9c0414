import type { ActivityReportRow } from '../../contract/activity_reports';
import type { ExportFormat, ExportKind } from '../../contract/facility/exports';
import { Table } from '../engine/table';
import type { Content } from './export_content';

/** A report as its figures stood when somebody saved it. */
export interface SavedReport {
  id: string;
  userId: string;
  organisationId: string | null;
  from: string;
  to: string;
  summary: string | null;
  aiAssisted: boolean;
  report: ActivityReportRow;
  createdAt: string;
}

/** One version of a document that a facility hands out. Its content never changes. */
export interface FacilityExport {
  id: string;
  organisationId: string;
  kind: ExportKind;
  version: number;
  format: ExportFormat;
  from: string | null;
  to: string | null;
  content: Content;
  generatedByUserId: string;
  generatedAt: string;
  validatedByUserId: string | null;
  validatedAt: string | null;
  validationNote: string | null;
}

export const createActivityReportTables = () => ({
  savedReports: new Table<SavedReport>(),
  facilityExports: new Table<FacilityExport>(),
});
