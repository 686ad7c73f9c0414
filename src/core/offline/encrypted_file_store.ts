import { changeSecure } from '../platform/change_secure';
import { namedStores } from '../platform/named_stores';
import { deleteSecure } from '../platform/secure_storage';

/**
 * Files that wait to be sent and copies of what was read, encrypted. Copies go with the session. Each is one sequence of bytes: a nonce, the encrypted content and its tag.
 *
 * They lie in the browser's database because it alone puts a file safely on the phone before it counts as written;
 * what is written to the browser's file system can be gone after an empty battery.
 */
const ask = namedStores('tuvela_pending', ['files']);
const keyName = 'tuvela.file_store_key.v1';
const nameRule = /^[A-Za-z0-9_-]{1,80}$/;
const nonceLength = 12;

const newKey = (): string => btoa(String.fromCharCode(...crypto.getRandomValues(new Uint8Array(32))));

/** Made with the first use, and read each time: another tab may have removed it with a sign-out. */
async function encryptedStoreKey(): Promise<CryptoKey> {
  const text = await changeSecure(keyName, (stored) => stored ?? newKey());
  const bytes = Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
  return crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, ['encrypt', 'decrypt']);
}

/** What still happens to each file. Sealing one takes now longer, now shorter, and the last one written has to stay. */
const turns = new Map<string, Promise<unknown>>();

async function inTurn<Result>(name: string, act: () => Promise<Result>): Promise<Result> {
  const turn = (turns.get(name) ?? Promise.resolve()).then(act, act);
  turns.set(name, turn);
  try {
    return await turn;
  } finally {
    if (turns.get(name) === turn) turns.delete(name);
  }
}

/** Replaces an earlier file of the same name, and answers the name. */
export const writeEncryptedFile = (name: string, bytes: Uint8Array<ArrayBuffer>): Promise<string> =>
  inTurn(name, () => write(name, bytes));

async function write(name: string, bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  if (!nameRule.test(name)) throw new TypeError('nom invalide');
  const iv = crypto.getRandomValues(new Uint8Array(nonceLength));
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await encryptedStoreKey(), bytes);
  const file = new Uint8Array(nonceLength + sealed.byteLength);
  file.set(iv);
  file.set(new Uint8Array(sealed), nonceLength);
  await ask('files', 'readwrite', (files) => files.put(file, name));
  return name;
}

/** The stored bytes; null when there are none, "damaged" when the phone has the name and can't read what it stands for. */
async function readBytes(name: string): Promise<Uint8Array<ArrayBuffer> | 'damaged' | null> {
  try {
    return (
      (await ask<Uint8Array<ArrayBuffer> | undefined>('files', 'readonly', (files) => files.get(name))) ??
      null
    );
  } catch (failure) {
    const known = await ask('files', 'readonly', (files) => files.getKey(name));
    if (known === undefined) throw failure;
    return 'damaged';
  }
}

async function decrypt(file: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer> | null> {
  const key = await encryptedStoreKey();
  const iv = file.subarray(0, nonceLength);
  return crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, file.subarray(nonceLength)).then(
    (plain) => new Uint8Array(plain),
    () => null,
  );
}

/** Null when there is none. One that is damaged is removed and counts as none, so that nothing waits for it. */
export async function readEncryptedFile(name: string): Promise<Uint8Array<ArrayBuffer> | null> {
  const file = await readBytes(name);
  const plain = file && file !== 'damaged' ? await decrypt(file) : null;
  if (file && !plain) await deleteEncryptedFile(name);
  return plain;
}

export const deleteEncryptedFile = (name: string): Promise<void> =>
  inTurn(name, async () => {
    await ask('files', 'readwrite', (files) => files.delete(name));
  });

/** When nothing is kept the key goes first: without it nobody can read what a failure may leave behind. */
export async function keepOnlyFiles(isWanted: (name: string) => boolean): Promise<void> {
  const names = (await ask('files', 'readonly', (files) => files.getAllKeys())).map(String);
  const unwanted = names.filter((name) => !isWanted(name));
  if (unwanted.length > 0 && unwanted.length === names.length) await deleteSecure(keyName);
  await Promise.all(unwanted.map(deleteEncryptedFile));
}
