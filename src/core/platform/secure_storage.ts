import type { StorageName } from './kept_names';
import { namedStores } from './named_stores';

/**
 * Small secrets and queues that stay on this phone. Each value is encrypted with a key that the browser keeps
 * and never hands out, so that a copy of the stored data is of no use elsewhere.
 */
const ask = namedStores('tuvela-secure', ['keys', 'values']);

export { ask as askSecureStore };

export interface SealedData {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** One of this phone's own keys, made when it is first needed. */
export async function readKey(name: string, make: () => Promise<CryptoKey>): Promise<CryptoKey> {
  const read = () => ask<CryptoKey | undefined>('keys', 'readonly', (keys) => keys.get(name));
  const stored = await read();
  if (stored) return stored;
  const made = await make();
  try {
    await ask('keys', 'readwrite', (keys) => keys.add(made, name));
    return made;
  } catch (failure) {
    // Another tab may have made the key in the meantime; two keys would lose what the other tab writes.
    const other = await read();
    if (!other) throw failure;
    return other;
  }
}

const readSealingKey = () =>
  readKey('key', () =>
    crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']),
  );

/** Encrypts with this phone's own key. */
export async function seal(plain: BufferSource): Promise<SealedData> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  return { iv, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await readSealingKey(), plain) };
}

/** Null when nobody can read the data any more: it was altered, or the key has gone. */
export async function unseal({ iv, data }: SealedData): Promise<ArrayBuffer | null> {
  const key = await readSealingKey();
  try {
    return await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data);
  } catch (failure) {
    if (failure instanceof DOMException && failure.name === 'OperationError') return null;
    throw failure;
  }
}

/** Null when there is no such value, and when nobody can read it any more. */
export async function readSecure(name: StorageName): Promise<string | null> {
  const stored = await ask<SealedData | undefined>('values', 'readonly', (values) => values.get(name));
  const plain = stored && (await unseal(stored));
  return plain ? new TextDecoder().decode(plain) : null;
}

const startingWith = (prefix: string) => IDBKeyRange.bound(prefix, `${prefix}\uffff`);

/** All names that begin like this. */
export const listSecure = async (prefix: string): Promise<StorageName[]> =>
  (await ask('values', 'readonly', (values) => values.getAllKeys(startingWith(prefix)))) as StorageName[];

/** The values of all names that begin like this. */
export async function readAllSecure(prefix: string): Promise<string[]> {
  const values = await Promise.all((await listSecure(prefix)).map(readSecure));
  return values.filter((value) => value != null);
}

export async function writeSecure(name: StorageName, value: string): Promise<void> {
  const stored = await seal(new TextEncoder().encode(value));
  await ask('values', 'readwrite', (values) => values.put(stored, name));
}

export async function deleteSecure(name: StorageName): Promise<void> {
  await ask('values', 'readwrite', (values) => values.delete(name));
}

/** Deletes the values of all names that begin like this. */
export async function deleteAllSecure(prefix: string): Promise<void> {
  await ask('values', 'readwrite', (values) => values.delete(startingWith(prefix)));
}
