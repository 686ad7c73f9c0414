import { queryOptions } from '@tanstack/react-query';
import type { MyReportRow } from '../../../../contract/teleconsultation/reports';
import { callAppRpc } from '../../../core/backend/backend';
import { localNow } from '../../../core/state/server_clock';
import { parseDateText } from '../../../core/text/dates';

/** The signed-in professional's own, signed and not, and those that patients have opened to her for a time. A draft may have been signed since the list was last seen. */
export const myReportsProvider = queryOptions({
  queryKey: ['my_consultation_reports'],
  queryFn: async () => (await callAppRpc('my_consultation_reports')) ?? [],
  staleTime: 0,
});

export const isSigned = ({ kind }: MyReportRow): boolean => kind === 'SIGNED';

/** Another doctor's report; the consultation itself stays closed to her. */
export const isShared = (report: MyReportRow): boolean => isSigned(report) && report.appointment_id === null;

export function countReports(reports: readonly MyReportRow[], today = localNow()) {
  const signed = reports.filter((report) => isSigned(report) && !isShared(report));
  const isThisMonth = ({ at }: MyReportRow) => {
    const day = parseDateText(at);
    return day?.getFullYear() === today.getFullYear() && day.getMonth() === today.getMonth();
  };
  return {
    signed: signed.length,
    thisMonth: signed.filter(isThisMonth).length,
    toFinish: reports.filter((report) => !isSigned(report)).length,
  };
}
