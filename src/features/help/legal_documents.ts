import { queryOptions } from '@tanstack/react-query';
import type { LegalDocumentRow } from '../../../contract/help';
import { readBackendClient } from '../../core/backend/backend';

/** The first of each code; with the newest versions in front these are the ones that count. */
export const firstOfEachCode = (rows: readonly LegalDocumentRow[]): LegalDocumentRow[] =>
  rows.filter(({ code }, index) => rows.findIndex((row) => row.code === code) === index);

async function loadLegalDocuments(): Promise<LegalDocumentRow[]> {
  const { rest } = await readBackendClient();
  const { data, error } = await rest
    .from('legal_documents')
    .select('*')
    .neq('status', 'RETIRED')
    .order('code', { ascending: false, nullsFirst: false })
    .order('version', { ascending: false, nullsFirst: false });
  if (error) throw error;
  return firstOfEachCode(data);
}

/** What everybody agrees to, in its current version. Visitors may read it too. */
export const legalDocumentsProvider = queryOptions({
  queryKey: ['legal_documents'],
  queryFn: loadLegalDocuments,
});
