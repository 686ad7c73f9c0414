import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { toDrcInternationalPhone } from '../../../core/text/phone_number';

/** The answers of a form in the way in which they are sent. */

export const trimmedOrNull = (value: unknown): string | null => textOf(value).trim() || null;

/** A list without its empty items; null when nothing is left. */
function cleanTextOrList(value: unknown): string | string[] | null {
  if (!Array.isArray(value)) return trimmedOrNull(value);
  const items = value.map((item) => textOf(item).trim()).filter(Boolean);
  return items.length > 0 ? items : null;
}

/** A number of any country, "+" and its digits; without a country it is one of this country. */
export function normaliseInternationalPhone(text: string): string | null {
  const national = toDrcInternationalPhone(text);
  if (national) return national;
  const digits = text.replace(/[\s\-.()]/g, '').replace(/^00/, '+');
  const number = digits.startsWith('+') ? digits : `+243${digits.replace(/^0/, '')}`;
  return /^\+[1-9][0-9]{6,14}$/.test(number) ? number : null;
}

export function toIsoDate(value: unknown): string | null {
  const date = parseDateText(textOf(value));
  return date && formatIsoDate(date);
}

/** What has been answered under the names; the others are left out. */
export const answersUnder = (names: readonly string[], form: JsonMap): JsonMap =>
  Object.fromEntries(
    names.flatMap((name) => {
      const answer = cleanTextOrList(form[name]);
      return answer == null ? [] : [[name, answer]];
    }),
  );
