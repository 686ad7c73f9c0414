import { queryOptions } from '@tanstack/react-query';
import type { ActivityReportRow, IndicatorRow } from '../../../contract/activity_reports';
import { callAppRpc } from '../../core/backend/backend';
import { mustHold, requireJsonMap } from '../../core/backend/json_map';
import type { ReportDays } from './report_period';

/** What a report is about. */
export interface ReportSubject {
  /** Null for the signed-in person's own work. */
  organisationId: string | null;
  days: ReportDays;
  /** It is the one that the organisation's console hands out. */
  isInstitutional: boolean;
}

/** A report with what it was loaded for: whatever is made of it later is about that, not about a newer choice. */
export interface LoadedReport extends ReportSubject {
  report: ActivityReportRow;
  indicators: readonly IndicatorRow[];
}

export const reportParams = ({ organisationId, days }: ReportSubject) => ({
  p_from: days.first,
  p_to: days.last,
  p_org: organisationId,
});

export const activityReportProvider = (subject: ReportSubject) =>
  queryOptions({
    queryKey: ['activity_report', subject],
    queryFn: async (): Promise<LoadedReport> => {
      const name = subject.isInstitutional ? 'facility_admin_report' : 'activity_report';
      const report = requireJsonMap(await callAppRpc(name, reportParams(subject)));
      return { ...subject, report, indicators: mustHold(report.indicators ?? [], { code: 'string' }) };
    },
    // Somebody works on while she looks at it.
    staleTime: 0,
  });

/** The organisations whose report the signed-in person may read, her own first. */
export const reportOrganisationsProvider = queryOptions({
  queryKey: ['my_report_organizations'],
  queryFn: async () =>
    mustHold((await callAppRpc('my_report_organizations')) ?? [], { id: 'string', name: 'string' }),
});

export const savedReportsProvider = queryOptions({
  queryKey: ['my_activity_reports'],
  queryFn: async () => (await callAppRpc('my_activity_reports')) ?? [],
});

export const indicatorDetailsProvider = (code: string, { first, last }: ReportDays) =>
  queryOptions({
    queryKey: ['activity_report_details', code, first, last],
    queryFn: async () =>
      requireJsonMap(
        await callAppRpc('activity_report_details', { p_code: code, p_from: first, p_to: last }),
      ),
    staleTime: 0,
  });
