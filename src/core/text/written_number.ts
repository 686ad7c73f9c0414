import { formatQuantity, notANumber, parseDecimalField } from './numbers';
import type { Wording } from './wording';

/** Why a quantity or a price that somebody has typed can't be taken as it is; null when it is clear. */
export function unclearNumber(typed: string): Wording | null {
  const number = parseDecimalField(typed);
  if (number == null) return notANumber;
  // Many write two thousand five hundred as "2.500", which would be sold as two and a half.
  if (!/^[1-9]\d{0,2}[.,]\d{3}$/.test(typed.trim())) return null;
  const thousands = number * 1000;
  return [
    `Est-ce ${thousands} ou ${formatQuantity('fr', number)}\u00a0?`,
    `Is it ${thousands} or ${formatQuantity('en', number)}?`,
  ];
}

/** The same for money: "1234,567" may be more than a million, and would be rounded to a cent. */
export const unclearAmount = (typed: string): Wording | null =>
  unclearNumber(typed) ??
  (/[.,]\d{3,}$/.test(typed.trim())
    ? ['Écrivez deux décimales au plus, comme 12,50.', 'Enter two decimals at most, such as 12.50.']
    : null);
