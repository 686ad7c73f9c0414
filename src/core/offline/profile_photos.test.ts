import { expect, test, vi } from 'vitest';
import { profilePhotoProvider } from './profile_photos';

const phone = vi.hoisted(() => ({ user: 'anna' as string | null, files: [] as string[] }));
vi.mock('../backend/stored_session', () => ({ userIdOrNull: () => phone.user }));
vi.mock('./encrypted_file_store', () => ({
  readEncryptedFile: async () => null,
  writeEncryptedFile: async (name: string) => phone.files.push(name),
}));
vi.mock('../backend/storage', () => ({
  signFileLinks: async (_bucket: string, paths: string[]) => new Map(paths.map((path) => [path, path])),
  async readLinkedFile(path: string) {
    if (path === 'late.jpg') phone.user = null;
    return new Blob([path]);
  },
}));

test('a photo stays on the phone, unless it comes after a sign-out', async () => {
  const read = (path: string) => (profilePhotoProvider(path).queryFn as () => Promise<Blob | null>)();
  await read('doctor.jpg');
  await read('late.jpg');
  expect(phone.files).toEqual(['face-doctor-jpg']);
});
