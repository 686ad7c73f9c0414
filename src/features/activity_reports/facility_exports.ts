import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type {
  ExportRow,
  FacilityExportProcedures,
  FacilityExportRow,
} from '../../../contract/facility/exports';
import { callAppRpc } from '../../core/backend/backend';
import { mustHold } from '../../core/backend/json_map';
import { signedInUserId, userIdOrNull } from '../../core/backend/stored_session';
import { kindAbout, readCachedSnapshot, writeCachedSnapshot } from '../../core/offline/kept_copy';

/** The documents that a facility has made for others, the newest first. */
export const facilityExportsProvider = (facilityId: string) =>
  queryOptions({
    queryKey: ['facility_exports', facilityId],
    queryFn: async () =>
      mustHold((await callAppRpc('facility_exports', { p_org: facilityId })) ?? [], { id: 'string' }),
  });

/** Its line in the history; null where that can't be read. */
export async function exportLine(
  holders: QueryClient,
  facilityId: string,
  exportId: string,
): Promise<FacilityExportRow | null> {
  const history = holders.fetchQuery({ ...facilityExportsProvider(facilityId), staleTime: 0 });
  return (await history.catch(() => [])).find(({ id }) => id === exportId) ?? null;
}

/** Makes the next version of a document. This phone keeps it, to hand it out once it has been validated. */
export async function generateFacilityExport(
  holders: QueryClient,
  asked: FacilityExportProcedures['facility_export']['params'],
): Promise<ExportRow> {
  const owner = signedInUserId();
  const made = await callAppRpc('facility_export', asked);
  if (owner === userIdOrNull())
    await writeCachedSnapshot(kindAbout('made', made.export_id), owner, made).catch(() => {});
  refreshFacilityExports(holders, asked.p_org);
  return made;
}

/** What was asked for couldn't be had any more, and another version was made in its place. */
export class NewerVersion extends Error {
  constructor(readonly version: number) {
    super('Something has changed since');
  }
}

/** What one version says. Where it wasn't made on this phone, only the same facts still give the same one. */
export async function readFacilityExport(
  holders: QueryClient,
  facilityId: string,
  { id, kind, format, period_from, period_to }: FacilityExportRow,
): Promise<ExportRow> {
  const kept = await readCachedSnapshot(kindAbout('made', id), signedInUserId()).catch(() => null);
  if (kept) return kept.data as ExportRow;
  const made = await generateFacilityExport(holders, {
    p_org: facilityId,
    p_kind: kind,
    p_format: format,
    p_from: period_from,
    p_to: period_to,
  });
  if (made.export_id !== id) throw new NewerVersion(made.version);
  return made;
}

/** The history has changed; the console's overview counts anew whenever it is shown. */
export function refreshFacilityExports(holders: QueryClient, facilityId: string): void {
  void holders.invalidateQueries(facilityExportsProvider(facilityId));
}
