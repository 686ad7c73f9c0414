import { queryOptions } from '@tanstack/react-query';
import { signFileLink } from '../../core/backend/storage';

export const photoBucket = 'dermatology-images';
const linkSeconds = 900;
/** One photo on the slowest line. */
const longestLoading = 120_000;

/** A new name for a photo: its time, and what tells apart two of the same moment. */
export function casePhotoFileName(): string {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  return `${Date.now()}-${random.toString(16)}.jpg`;
}

const casePhotoUrl = (path: string): Promise<string> => signFileLink(photoBucket, path, linkSeconds);

/**
 * A photo, held in memory and nowhere else: the browser would keep it beyond a sign-out. Each reading has a link of
 * its own, so that none is too old, however long the page has been open.
 */
export const casePhotoProvider = (path: string) =>
  queryOptions({
    queryKey: [photoBucket, path],
    async queryFn({ signal }) {
      const reply = await fetch(await casePhotoUrl(path), {
        cache: 'no-store',
        signal: AbortSignal.any([signal, AbortSignal.timeout(longestLoading)]),
      });
      if (!reply.ok) throw new Error(`The photo answered ${reply.status}`);
      return reply.blob();
    },
    staleTime: Number.POSITIVE_INFINITY,
  });
