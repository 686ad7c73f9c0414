import { namedStores } from './named_stores';
import { type SealedData, seal, unseal } from './secure_storage';

/**
 * Files kept on this phone, encrypted like the other secrets, until their owner deletes them. Each kind has a
 * prefix of its own: names with `tuvela_` are photos taken for forms, and go when no form names them any more.
 */
interface StoredFile extends SealedData {
  type: string;
}

const ask = namedStores('tuvela-files', ['files']);

/** Every name that starts with the prefix. */
const startingWith = (prefix: string) => IDBKeyRange.bound(prefix, `${prefix}\uffff`);

/** Replaces an earlier file of the same name. */
export async function writeStoredFile(name: string, file: Blob): Promise<void> {
  const stored: StoredFile = { ...(await seal(await file.arrayBuffer())), type: file.type };
  await ask('files', 'readwrite', (files) => files.put(stored, name));
}

/** Null when there is no such file; one that can't be decrypted any more is removed and counts as none. */
export async function readStoredFile(name: string): Promise<Blob | null> {
  const stored = await ask<StoredFile | undefined>('files', 'readonly', (files) => files.get(name));
  if (!stored) return null;
  const plain = await unseal(stored);
  if (plain) return new Blob([plain], { type: stored.type });
  await deleteStoredFile(name);
  return null;
}

export async function deleteStoredFile(name: string): Promise<void> {
  await ask('files', 'readwrite', (files) => files.delete(name));
}

export async function listStoredFiles(prefix: string): Promise<string[]> {
  return (await ask('files', 'readonly', (files) => files.getAllKeys(startingWith(prefix)))).map(String);
}
