import { parseDecimalField } from '../../core/text/numbers';
import type { Wording } from '../../core/text/wording';

/** Why a quantity or a price that somebody has typed can't be taken as it is; null when it is clear. */
export function unclearNumber(typed: string): Wording | null {
  if (parseDecimalField(typed) === null)
    return ['Écrivez un nombre, comme 1,5.', 'Enter a number, such as 1.5.'];
  // Many write two thousand five hundred as "2.500", which would be sold as two and a half.
  if (/^[1-9]\d{0,2}[.,]\d{3}$/.test(typed.trim()))
    return [
      'Écrivez les milliers sans point ni virgule, comme 2500.',
      'Write thousands without a point or comma, such as 2500.',
    ];
  return null;
}
