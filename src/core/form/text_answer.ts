import { normaliseFamilyName, normaliseGivenNames } from '../text/names';
import { normaliseDrcPhoneDigits, toDrcInternationalPhone } from '../text/phone_number';
import type { TextQuestion } from './form_item';

type TextKind = TextQuestion['kind'];

/** The text of a form's value; nothing is an empty one. */
export const textOf = (value: unknown): string =>
  value === null || value === undefined ? '' : String(value);

/** A typed text in the form in which it is kept. */
export function keptText(kind: TextKind, typed: string): string {
  if (kind === 'phone') return toDrcInternationalPhone(typed) ?? typed.trim();
  if (kind === 'password') return typed;
  if (kind === 'capitals') return normaliseFamilyName(typed);
  return kind === 'names' ? normaliseGivenNames(typed) : typed.trim();
}

/** A kept text in the form in which its field shows it. */
export const shownText = (kind: TextKind, kept: unknown): string =>
  kind === 'phone' ? normaliseDrcPhoneDigits(textOf(kept)) : textOf(kept);
