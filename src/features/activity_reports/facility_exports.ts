import { type QueryClient, queryOptions, skipToken } from '@tanstack/react-query';
import type { ExportRow, FacilityExportProcedures } from '../../../contract/facility/exports';
import { callAppRpc } from '../../core/backend/backend';
import { mustHold } from '../../core/backend/json_map';

/** The documents that a facility has made for others, the newest first. */
export const facilityExportsProvider = (facilityId: string) =>
  queryOptions({
    queryKey: ['facility_exports', facilityId],
    queryFn: async () =>
      mustHold((await callAppRpc('facility_exports', { p_org: facilityId })) ?? [], { id: 'string' }),
  });

/** The content of one, if it was made here. The backend tells it only once. */
export const madeExportProvider = (exportId: string) =>
  queryOptions<ExportRow>({
    queryKey: ['made_export', exportId],
    queryFn: skipToken,
    gcTime: Number.POSITIVE_INFINITY,
  });

/** Makes the next version of a document, which stays at hand: giving it out again makes no other one. */
export async function makeFacilityExport(
  holders: QueryClient,
  asked: FacilityExportProcedures['facility_export']['params'],
): Promise<ExportRow> {
  const made = await callAppRpc('facility_export', asked);
  const { queryKey, gcTime } = madeExportProvider(made.export_id);
  holders.setQueryDefaults(queryKey, { gcTime });
  holders.setQueryData(queryKey, made);
  noticeExports(holders, asked.p_org);
  return made;
}

/** The history has changed; the console's overview counts anew whenever it is shown. */
export function noticeExports(holders: QueryClient, facilityId: string): void {
  void holders.invalidateQueries(facilityExportsProvider(facilityId));
}
