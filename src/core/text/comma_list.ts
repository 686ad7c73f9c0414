/** "A, ,B ,, C" are A, B and C. */
export const splitCommaList = (text: string): string[] =>
  text
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean);
