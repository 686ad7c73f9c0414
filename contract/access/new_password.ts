/** What the authentication service takes; in characters. */
export const shortestPassword = 10;
/** In bytes, of which an accented letter has two. */
export const longestPassword = 72;
