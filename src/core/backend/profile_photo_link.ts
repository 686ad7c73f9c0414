import { queryOptions } from '@tanstack/react-query';

const bucket = 'profile-photos';
const validSeconds = 3600;
/** A link is given up before it ends, so that a photo doesn't vanish while it loads on a slow line. */
const keptFor = (validSeconds - 300) * 1000;

/** The photos of a list are asked for in the same moment; one request signs them all. */
let together: { paths: string[]; links: Promise<Map<string, string>> } | null = null;

async function signTogether(): Promise<Map<string, string>> {
  const storage = import('./storage');
  await storage.catch(() => {});
  const paths = together?.paths ?? [];
  together = null;
  return (await storage).signFileLinks(bucket, paths, validSeconds);
}

async function signProfilePhotoLink(path: string): Promise<string | null> {
  together ??= { paths: [], links: signTogether() };
  together.paths.push(path);
  try {
    return (await together.links).get(path) ?? null;
  } catch {
    return null;
  }
}

/** A link to somebody's photo; null when there is none to be had, and the next one who asks tries again. */
export const profilePhotoLinkProvider = (path: string) =>
  queryOptions({
    queryKey: [bucket, path],
    queryFn: () => signProfilePhotoLink(path),
    staleTime: ({ state }) => (state.data ? keptFor : 0),
    gcTime: keptFor,
  });
