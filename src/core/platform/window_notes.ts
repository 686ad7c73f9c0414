/** Small notes that last as long as the window is open, also when its page is loaded again. */
export function readWindowNote(key: string): string | null {
  try {
    return sessionStorage.getItem(key);
  } catch {
    return null;
  }
}

export function writeWindowNote(key: string, note: string): void {
  try {
    sessionStorage.setItem(key, note);
  } catch {}
}
