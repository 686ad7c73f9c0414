import { deleteStoredFile, listStoredFiles } from '../../../core/platform/file_store';
import { readSecure } from '../../../core/platform/secure_storage';

/** Everything on this phone that can name a photo taken for a registration. */
const registrations = [
  'tuvela.registration_draft.v2',
  'tuvela.registration_wizard.v1',
  'tuvela.unfinished_sign_up.v1',
  'tuvela.unfinished_profile.v1',
  'tuvela.unfinished_application.v1',
  'tuvela.unsent_registration_photos.v1',
];

/** Deletes the photos of registrations that were given up or replaced; nobody could ever reach them again. */
export async function deleteForgottenPhotos(): Promise<void> {
  const [photos, ...kept] = await Promise.all([listStoredFiles('tuvela_'), ...registrations.map(readSecure)]);
  const named = kept.join();
  await Promise.all(photos.filter((photo) => !named.includes(photo)).map(deleteStoredFile));
}
