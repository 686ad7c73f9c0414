import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { CasePhotoRow, PhotoCaseRow } from '../../../contract/photos';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import type { BackendClient } from '../../core/backend/client';
import { AppError } from '../../core/errors/app_error';
import { mustBeOk } from '../../core/errors/refusal';
import { type KeptCopy, keptCopy, onlyOne } from '../../core/offline/kept_copy';
import { whenTaken } from './case_photo_file';

/** A problem that a patient shows, and a doctor's opinion on it. */
export type PhotoCase = Omit<PhotoCaseRow, 'clinical_photos'> & { clinical_photos: CasePhotoRow[] };

const columns = '*, clinical_photos(id, storage_path, taken_at)';
/** With this key every case and every list of them is read again. */
export const photoCases = { queryKey: ['clinical_photo_cases'] };
const listsKey = [...photoCases.queryKey, 'of'];

const rowsOf = ({ rest }: BackendClient) => rest.from('clinical_photo_cases').select(columns);

/** A patient's, the newest first; whoever has no record has none. */
export async function readPhotoCases(patientId: string | null): Promise<PhotoCase[]> {
  if (patientId == null) return [];
  const rows = rowsOf(await readBackendClient()).eq('patient_id', patientId);
  return (await rows.order('created_at', { ascending: false, nullsFirst: false }).throwOnError()).data;
}

/** The signed-in person's own. */
export const myPhotoCasesProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: [...listsKey, patientId],
    queryFn: keptCopy('photo_cases', () => readPhotoCases(patientId), onlyOne),
    staleTime: 0,
  });

async function readCase(caseId: string): Promise<PhotoCase> {
  const rows = rowsOf(await readBackendClient()).eq('id', caseId);
  const { data } = await rows.maybeSingle().throwOnError();
  // Whoever may not see a case is answered as if there were none.
  if (!data) throw new AppError('forbidden', null);
  return data;
}

/** With its photos in the order in which they were taken, which may be days before they arrived. */
const inOrder = ({ data, savedAt }: KeptCopy<PhotoCase>): KeptCopy<PhotoCase> => ({
  data: {
    ...data,
    clinical_photos: data.clinical_photos
      .map((photo) => ({ ...photo, taken_at: whenTaken(photo, data.created_at) }))
      .sort((one, other) => Date.parse(one.taken_at) - Date.parse(other.taken_at)),
  },
  savedAt,
});

/** A patient's own stays on her phone, so that she can go on without a network; on a doctor's phone nothing stays. */
export const photoCaseProvider = (caseId: string, isReviewer: boolean) =>
  queryOptions({
    queryKey: [...photoCases.queryKey, 'one', caseId, isReviewer],
    queryFn: isReviewer
      ? async () => ({ data: await readCase(caseId), savedAt: null })
      : keptCopy(
          'photo_case',
          () => readCase(caseId),
          ({ id }) => id === caseId,
        ),
    select: inOrder,
    // Whoever comes because the other side has done something must see it.
    staleTime: 0,
  });

/** A case as the list has it that led there: it stands on the page at once, and also without a network. */
export function listedCase(holders: QueryClient, caseId: string): KeptCopy<PhotoCase> | undefined {
  for (const [, list] of holders.getQueriesData<KeptCopy<PhotoCase[]>>({ queryKey: listsKey })) {
    const data = list?.data.find(({ id }) => id === caseId);
    if (list && data) return inOrder({ data, savedAt: list.savedAt });
  }
  return undefined;
}

/** What patients have sent to the signed-in doctor. */
export const photoCasesToReviewProvider = queryOptions({
  queryKey: ['photo_cases_to_review'],
  queryFn: async () => (await callAppRpc('photo_cases_to_review')) ?? [],
  staleTime: 0,
});

export type NewPhotoCase = Pick<PhotoCase, 'area' | 'body_site' | 'description'>;

/** The answer is the new case's id. */
export const createPhotoCase = ({ area, body_site, description }: NewPhotoCase): Promise<string> =>
  callAppRpc('create_photo_case', { p_area: area, p_body_site: body_site, p_description: description });

export const sendPhotoCase = async (caseId: string, reviewerId: string) =>
  mustBeOk(await callAppRpc('send_photo_case', { p_case: caseId, p_reviewer: reviewerId }));

export const reviewPhotoCase = (caseId: string, note: string) =>
  callAppRpc('review_photo_case', { p_case: caseId, p_note: note });

export const closePhotoCase = (caseId: string) => callAppRpc('close_photo_case', { p_case: caseId });
