/**
 * Small secrets and queues that stay on this phone. Each value is encrypted with a key that the browser keeps
 * and never hands out, so that a copy of the stored data is of no use elsewhere.
 */
interface StoredValue {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const databaseName = 'tuvela-secure';
const keyName = 'key';

let opened: Promise<IDBDatabase> | null = null;

function openDatabase(): Promise<IDBDatabase> {
  opened ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(databaseName, 1);
    request.onupgradeneeded = () => {
      request.result.createObjectStore('keys');
      request.result.createObjectStore('values');
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  }).catch((failure) => {
    opened = null;
    throw failure;
  });
  return opened;
}

async function run<Result>(
  store: 'keys' | 'values',
  mode: IDBTransactionMode,
  ask: (objects: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  const database = await openDatabase();
  return new Promise((resolve, reject) => {
    const transaction = database.transaction(store, mode);
    const request = ask(transaction.objectStore(store));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error ?? request.error);
  });
}

async function readKey(): Promise<CryptoKey> {
  const stored = await run<CryptoKey | undefined>('keys', 'readonly', (keys) => keys.get(keyName));
  if (stored) return stored;
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  try {
    await run('keys', 'readwrite', (keys) => keys.add(made, keyName));
    return made;
  } catch {
    // Another tab has made the key in the meantime; two keys would lose what the other tab writes.
    return run<CryptoKey>('keys', 'readonly', (keys) => keys.get(keyName));
  }
}

export async function readSecure(name: string): Promise<string | null> {
  const stored = await run<StoredValue | undefined>('values', 'readonly', (values) => values.get(name));
  if (!stored) return null;
  const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: stored.iv }, await readKey(), stored.data);
  return new TextDecoder().decode(plain);
}

export async function writeSecure(name: string, value: string): Promise<void> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const data = await crypto.subtle.encrypt(
    { name: 'AES-GCM', iv },
    await readKey(),
    new TextEncoder().encode(value),
  );
  const stored: StoredValue = { iv, data };
  await run('values', 'readwrite', (values) => values.put(stored, name));
}

export async function deleteSecure(name: string): Promise<void> {
  await run('values', 'readwrite', (values) => values.delete(name));
}
