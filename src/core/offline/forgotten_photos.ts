import { deleteStoredFile, listStoredFiles } from '../platform/file_store';
import { namesWithRule } from '../platform/kept_names';
import { readAllSecure } from '../platform/secure_storage';

/**
 * Deletes the photos taken for forms that were given up or replaced; nobody could ever reach them again. Those of one
 * kind of form have a beginning of their own.
 */
export async function deleteForgottenPhotos(beginning = 'tuvela_'): Promise<void> {
  const [photos, ...kept] = await Promise.all([
    listStoredFiles(beginning),
    ...namesWithRule('unfinished').map(readAllSecure),
  ]);
  const named = kept.flat().join();
  await Promise.all(photos.filter((photo) => !named.includes(photo)).map(deleteStoredFile));
}
