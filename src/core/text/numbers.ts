/** A number typed with a comma or a point; null when the field is blank or holds anything else. */
export function parseDecimalField(text: string): number | null {
  const typed = text.trim().replaceAll(',', '.');
  return /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed) ? Number(typed) : null;
}
