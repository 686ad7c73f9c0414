import { queryOptions } from '@tanstack/react-query';
import { loadStorage } from '../backend/stored_files';
import { userIdOrNull } from '../backend/stored_session';
import { readEncryptedFile, writeEncryptedFile } from './encrypted_file_store';

const bucket = 'profile-photos';
const linkSeconds = 3600;

/** The photos of a list are asked for in the same moment; one request signs them all. */
let together: { paths: string[]; links: Promise<Map<string, string>> } | null = null;

async function signTogether(): Promise<Map<string, string>> {
  const storage = loadStorage();
  await storage.catch(() => {});
  const paths = together?.paths ?? [];
  together = null;
  return (await storage).signFileLinks(bucket, paths, linkSeconds);
}

async function fetchPhoto(path: string): Promise<Blob | null> {
  together ??= { paths: [], links: signTogether() };
  together.paths.push(path);
  const link = (await together.links).get(path);
  return link ? (await loadStorage()).readLinkedFile(link) : null;
}

const fileOf = (path: string): string => `face-${path.replace(/[^\w-]/g, '-')}`;

/** A path never holds another photo: what this phone has once seen it needn't fetch again. */
async function readProfilePhoto(path: string): Promise<Blob | null> {
  const reader = userIdOrNull();
  const kept = await readEncryptedFile(fileOf(path)).catch(() => null);
  if (kept) return new Blob([kept]);
  const photo = await fetchPhoto(path).catch(() => null);
  // One that comes after a sign-out leaves nothing here, and a full phone shows it all the same.
  if (photo && userIdOrNull() === reader)
    await writeEncryptedFile(fileOf(path), new Uint8Array(await photo.arrayBuffer())).catch(() => {});
  return photo;
}

/** Somebody's photo; null when there is none to be had, and the next one who asks tries again. */
export const profilePhotoProvider = (path: string) =>
  queryOptions({
    queryKey: [bucket, path],
    queryFn: () => readProfilePhoto(path),
    staleTime: ({ state }) => (state.data ? Number.POSITIVE_INFINITY : 0),
  });
