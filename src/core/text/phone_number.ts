import { isCongolesePhone } from '../../../contract/phone';
/**
 * The national digits of a number typed in any of the usual ways; it doesn't check them. A national number
 * can begin with 243 itself, so that without a plus it is the country's only when more than nine digits follow.
 */
export const normaliseDrcPhoneDigits = (text: string | null | undefined): string =>
  (text ?? '')
    .replace(/[\s\-.()]/g, '')
    .replace(/^\+243/, '')
    .replace(/^00243/, '')
    .replace(/^243(?=\d{7})/, '')
    .replace(/^0/, '');

/** The form that is stored and sent ("+243812345678"); null when the number isn't a valid one. */
export function toDrcInternationalPhone(text: string | null | undefined): string | null {
  const phone = `+243${normaliseDrcPhoneDigits(text)}`;
  return isCongolesePhone(phone) ? phone : null;
}
