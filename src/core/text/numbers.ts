import type { Language } from './language';
import type { Wording } from './wording';

export const notANumber: Wording = ['Écrivez un nombre, comme 1,5.', 'Enter a number, such as 1.5.'];

/** A number typed with a comma or a point; null when the field is blank or holds anything else. */
export function parseDecimalField(text: string): number | null {
  const typed = text.trim().replaceAll(',', '.');
  return /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed) ? Number(typed) : null;
}

/** A quantity as it is written in a language, without what is left over from reckoning with halves and tenths. */
export const formatQuantity = (language: Language, quantity: number): string =>
  String(Number(quantity.toFixed(6))).replace('.', language === 'fr' ? ',' : '.');

/** The same for what is counted in whole numbers: "3,2" is none. */
export const parseWholeField = (text: string): number | null =>
  /^[+-]?\d+$/.test(text.trim()) ? Number(text) : null;

/** "500 mg": a figure stays in one line with its unit. */
export const keepUnits = (text: string): string => text.replace(/(\d) (?=\S)/g, '$1\u00a0');
