import type { Upload } from './storage';
import { loadStorage } from './stored_files';

/** A new name for a document; the owner is a person or an organisation. */
export function newDocumentPath(ownerId: string, code: string, extension = 'jpg'): string {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  return `${ownerId}/${code.toLowerCase()}-${Date.now()}-${(random >>> 2).toString(16)}.${extension}`;
}

export async function storeDocument(
  path: string,
  file: Blob,
  onProgress?: Upload['onProgress'],
): Promise<void> {
  const { uploadFile } = await loadStorage();
  await uploadFile({ bucket: 'compliance-documents', path, file, contentType: 'image/jpeg', onProgress });
}
