const importNamespaceUuid = '6f1c3a52-4b7e-4d0a-9c1e-b0c0b0c0d0e1';
const namespace = (importNamespaceUuid.match(/[\da-f]{2}/g) ?? []).map((pair) => Number.parseInt(pair, 16));
const encoder = new TextEncoder();

/**
 * The identifier of a reading that may be fetched again, from a watch or a device: always the same for the same name, by
 * which the backend knows that it has it already.
 */
export async function readingKey(name: string): Promise<string> {
  const written = encoder.encode(name);
  const bytes = new Uint8Array(namespace.length + written.length);
  bytes.set(namespace);
  bytes.set(written, namespace.length);
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-1', bytes), 0, 16);
  // Version 5, and the variant that all of these have.
  digest[6] = ((digest[6] ?? 0) & 0x0f) | 0x50;
  digest[8] = ((digest[8] ?? 0) & 0x3f) | 0x80;
  const text = Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
  return text.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
