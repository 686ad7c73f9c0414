/** Calendar days ("2027-01-31") compare as texts. */
export function keepDayInRange(day: string, first?: string, last?: string): string {
  if (first !== undefined && day < first) return first;
  if (last !== undefined && day > last) return last;
  return day;
}
