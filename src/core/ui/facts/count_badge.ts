/** What a badge says about a number of unread messages; null when there is nothing to say. */
export function countBadgeText(count: number): string | null {
  if (count < 1) return null;
  return count < 100 ? String(count) : '99+';
}
