import { queryOptions } from '@tanstack/react-query';
import type { CasePhotoRow } from '../../../contract/photos';
import { loadStorage } from '../../core/backend/stored_files';
import { serverNow } from '../../core/state/server_clock';

export const photoBucket = 'dermatology-images';
const linkSeconds = 900;
/** No phone keeps the time to the minute. */
const usualError = 5 * 60_000;

/** A new name for a photo: its time, and what tells apart two of the same moment. */
export function casePhotoFileName(): string {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  return `${serverNow().getTime()}-${random.toString(16)}.jpg`;
}

/**
 * What the name tells, unless the phone's clock was wrong: no photo is older than its case. The backend knows only when
 * it has heard of the photo.
 */
export function whenTaken(
  { storage_path, taken_at }: Pick<CasePhotoRow, 'storage_path' | 'taken_at'>,
  caseOpenedAt: string,
): string {
  const named = Number(/\/(\d{13})-[\da-f]+\.jpg$/.exec(storage_path)?.[1]);
  const isPossible = named < Date.parse(taken_at) && named > Date.parse(caseOpenedAt) - usualError;
  return isPossible ? new Date(named).toISOString() : taken_at;
}

/**
 * A photo, held in memory and nowhere else. Each reading has a link of its own, so that none is too old, however long
 * the page has been open.
 */
export const casePhotoProvider = (path: string) =>
  queryOptions({
    queryKey: [photoBucket, path],
    queryFn: async ({ signal }) => {
      const { readLinkedFile, signFileLink } = await loadStorage();
      return readLinkedFile(await signFileLink(photoBucket, path, linkSeconds), signal);
    },
    staleTime: Number.POSITIVE_INFINITY,
  });
