/**
 * Choices that the very first frame needs, such as the theme and the language. They are no secret and are
 * read synchronously, so that a dark phone never flashes white.
 */
export function readPreference(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Storing is a convenience: where the browser refuses it, the choice holds until the page closes. */
export function writePreference(key: string, value: string): void {
  try {
    localStorage.setItem(key, value);
  } catch {}
}
