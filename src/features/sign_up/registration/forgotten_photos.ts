import { deleteStoredFile, listStoredFiles } from '../../../core/platform/file_store';
import { readAllSecure } from '../../../core/platform/secure_storage';

/** What can name a photo taken for a registration, for each person who has begun one on this phone. */
const registrations = [
  'tuvela.registration_draft.v2',
  'tuvela.registration_wizard.v1',
  'tuvela.unfinished_sign_up.v1',
  'tuvela.unfinished_profile.v1',
  'tuvela.unfinished_application.v1',
  'tuvela.unsent_registration_photos.v1',
  'tuvela.unsaved_answers.v1',
];

/** Deletes the photos of registrations that were given up or replaced; nobody could ever reach them again. */
export async function deleteForgottenPhotos(): Promise<void> {
  const [photos, ...kept] = await Promise.all([
    listStoredFiles('tuvela_'),
    ...registrations.map(readAllSecure),
  ]);
  const named = kept.flat().join();
  await Promise.all(photos.filter((photo) => !named.includes(photo)).map(deleteStoredFile));
}
