const importNamespaceUuid = '6f1c3a52-4b7e-4d0a-9c1e-b0c0b0c0d0e1';

/**
 * The identifier of a reading that may be fetched again, from a watch or a device: always the same for the same name, by
 * which the backend knows that it has it already.
 */
export async function readingKey(name: string): Promise<string> {
  const namespace = importNamespaceUuid.replaceAll('-', '').match(/../g) ?? [];
  const bytes = [...namespace.map((pair) => Number.parseInt(pair, 16)), ...new TextEncoder().encode(name)];
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-1', Uint8Array.from(bytes))).slice(0, 16);
  // Version 5, and the variant that all of these have.
  digest[6] = ((digest[6] ?? 0) & 0x0f) | 0x50;
  digest[8] = ((digest[8] ?? 0) & 0x3f) | 0x80;
  const text = Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
  return text.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
