import { readPreference, writePreference } from '../state/preferences';

const key = 'tuvela.emergency_numbers';

/** Public numbers for whoever needs help: those of the build, and those that this phone was once told. */
export function knownEmergencyNumbers(): string[] {
  const configured = import.meta.env.VITE_EMERGENCY_NUMBERS ?? '';
  const known = `${configured},${readPreference(key) ?? ''}`.split(',').map((number) => number.trim());
  return [...new Set(known.filter(Boolean))];
}

export function rememberEmergencyNumbers(numbers: readonly string[]): void {
  if (numbers.length > 0) writePreference(key, numbers.join(','));
}

/** Nobody has to put it together from two lines. */
export const inOneLine = (number: string): string => number.replaceAll(' ', '\u00a0');

/** What the phone's own keypad dials. */
export const callAddress = (number: string): string => `tel:${number.replace(/[^\d+*#]/g, '')}`;
