import { callAppRpc } from '../backend/backend';
import { uploadFile } from '../backend/storage';
import { signedInUserId } from '../backend/stored_session';

const extensions: Record<string, string> = { 'image/png': 'png', 'image/webp': 'webp' };

/** Makes the picture the signed-in person's photo; answers its path in the bucket "profile-photos". */
export async function uploadProfilePhoto(photo: Blob): Promise<string> {
  const extension = extensions[photo.type] ?? 'jpg';
  const path = `${signedInUserId()}/${Date.now()}.${extension}`;
  await uploadFile('profile-photos', path, photo, extension === 'jpg' ? 'image/jpeg' : photo.type);
  await callAppRpc('set_my_profile_photo', { p_path: path });
  return path;
}
