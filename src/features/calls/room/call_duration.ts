const twoDigits = (count: number): string => String(count).padStart(2, '0');

/** "01:05", and "100:00" after as many minutes. */
export function callDuration(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000);
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}
