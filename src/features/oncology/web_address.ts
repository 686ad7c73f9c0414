/** The address of a site as others have written it; null for whatever could do more than open a page. */
export function webAddress(text: string | null): string | null {
  try {
    const { protocol, href } = new URL(text ?? '');
    return protocol === 'http:' || protocol === 'https:' ? href : null;
  } catch {
    return null;
  }
}
