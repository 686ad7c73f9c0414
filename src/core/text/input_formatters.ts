import { titleCaseName } from './names';
import { normaliseDrcPhoneDigits } from './phone_number';

export interface FieldText {
  text: string;
  caret: number;
}

/** What a field shows for what has just been typed or pasted into it. */
export type InputFormatter = (text: string, caret: number) => FieldText;

/** As long as it may become the country's own code, or is another one. */
const otherCode = /^\+(?!243)|^00(?!243)(?=\d{10})/;

/** The number of another country stays one: cut to nine digits it would be that of somebody here. */
export const DrcPhoneDigitsFormatter: InputFormatter = (text) => {
  const typed = text.replace(/[^0-9+]/g, '');
  if (otherCode.test(typed)) {
    const foreign = `+${typed.replace(/^00|\+/g, '').slice(0, 15)}`;
    return { text: foreign, caret: foreign.length };
  }
  const digits = normaliseDrcPhoneDigits(typed)
    .replace(/[^0-9]/g, '')
    .replace(/^0/, '')
    .slice(0, 9);
  return { text: digits, caret: digits.length };
};

/** The caret stays behind the same letter, also when one before it becomes two ("ß") or goes. */
const changed =
  (change: (text: string) => string): InputFormatter =>
  (text, caret) => ({ text: change(text), caret: change(text.slice(0, caret)).length });

export const UpperCaseFormatter = changed((text) => text.toUpperCase());
export const NameCaseFormatter = changed(titleCaseName);
/** People at home put a 0 before a number; behind the country's own code it leads nowhere. */
export const AnyPhoneFormatter = changed((text) => text.replace(/^(\+243 ?)0/, '$1'));
export const DigitsFormatter = changed((text) => text.replace(/\D/g, ''));
/** The six digits of an SMS or an authenticator application, which are often pasted as they were shown: "123 456". */
export const CodeFormatter: InputFormatter = (text, caret) => ({
  text: codeOf(text),
  caret: codeOf(text.slice(0, caret)).length,
});
const codeOf = (text: string): string => text.replace(/\D/g, '').slice(0, 6);
/** Both signs are typed for the decimal one; `parseDecimalField` reads the number. */
export const DecimalFormatter = changed((text) => text.replace(/[^\d.,]/g, ''));
