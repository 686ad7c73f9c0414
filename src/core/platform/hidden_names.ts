import { readKey } from './secure_storage';

const readNamingKey = () =>
  readKey('names', () => crypto.subtle.generateKey({ name: 'HMAC', hash: 'SHA-256' }, false, ['sign']));

/** The same for the same text on this phone, and nothing that anybody could read or guess it from. */
export async function hideName(text: string): Promise<string> {
  const digest = await crypto.subtle.sign('HMAC', await readNamingKey(), new TextEncoder().encode(text));
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
