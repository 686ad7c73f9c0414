import { callAppRpc } from '../backend/backend';
import { uploadFile } from '../backend/storage';
import { signedInUserId } from '../backend/stored_session';

const extensions: Record<string, string> = { 'image/png': 'png', 'image/webp': 'webp' };

/**
 * Makes the picture the signed-in person's photo; answers its path in the bucket "profile-photos". Another try with
 * the time of the first one stores it only once.
 */
export async function uploadProfilePhoto(photo: Blob, firstSentAt = Date.now()): Promise<string> {
  const extension = extensions[photo.type] ?? 'jpg';
  const path = `${signedInUserId()}/${firstSentAt}.${extension}`;
  const contentType = extension === 'jpg' ? 'image/jpeg' : photo.type;
  await uploadFile({ bucket: 'profile-photos', path, file: photo, contentType });
  await callAppRpc('set_my_profile_photo', { p_path: path });
  return path;
}
