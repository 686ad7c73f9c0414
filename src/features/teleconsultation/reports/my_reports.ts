import { queryOptions } from '@tanstack/react-query';
import type { MyReportRow } from '../../../../contract/teleconsultation/reports';
import { callAppRpc } from '../../../core/backend/backend';
import { localNow } from '../../../core/state/server_clock';
import { parseDateText } from '../../../core/text/dates';

/** The signed-in professional's own, signed and not. A draft may have been signed since the list was last seen. */
export const myReportsProvider = queryOptions({
  queryKey: ['my_consultation_reports'],
  queryFn: async () => (await callAppRpc('my_consultation_reports')) ?? [],
  staleTime: 0,
});

export const isSigned = ({ kind }: MyReportRow): boolean => kind === 'SIGNED';

export function countReports(reports: readonly MyReportRow[], today = localNow()) {
  const signed = reports.filter(isSigned);
  const isThisMonth = ({ at }: MyReportRow) => {
    const day = parseDateText(at);
    return day?.getFullYear() === today.getFullYear() && day.getMonth() === today.getMonth();
  };
  return {
    signed: signed.length,
    thisMonth: signed.filter(isThisMonth).length,
    toFinish: reports.length - signed.length,
  };
}
