import { queryOptions } from '@tanstack/react-query';
import { readLinkedFile, signFileLink } from '../../core/backend/storage';

export const photoBucket = 'dermatology-images';
const linkSeconds = 900;

/** A new name for a photo: its time, and what tells apart two of the same moment. */
export function casePhotoFileName(): string {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  return `${Date.now()}-${random.toString(16)}.jpg`;
}

const casePhotoUrl = (path: string): Promise<string> => signFileLink(photoBucket, path, linkSeconds);

/**
 * A photo, held in memory and nowhere else. Each reading has a link of its own, so that none is too old, however long
 * the page has been open.
 */
export const casePhotoProvider = (path: string) =>
  queryOptions({
    queryKey: [photoBucket, path],
    queryFn: async ({ signal }) => readLinkedFile(await casePhotoUrl(path), signal),
    staleTime: Number.POSITIVE_INFINITY,
  });
