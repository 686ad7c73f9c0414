import { localNow } from '../state/server_clock';
import { formatIsoDate } from './dates';

/** Capitalises every word of a name, also behind a hyphen or an apostrophe ("Jean-Paul N'Kulu"). */
export const titleCaseName = (text: string): string =>
  text.replace(/[^ \-'’]+/gu, (word) => {
    const [first = ''] = word;
    return first.toUpperCase() + word.slice(first.length).toLowerCase();
  });

/** The first letters of the first and the last word that begin with a letter, "?" without a name. */
export function nameInitials(fullName: string): string {
  const words = fullName.split(/\s+/).filter((word) => /^\p{L}/u.test(word));
  const letters = [words[0], words.length > 1 ? words.at(-1) : ''].map((word = '') => [...word][0] ?? '');
  return letters.join('').toUpperCase() || '?';
}

/** The first characters of the first two words, "?" without a name. */
export const firstWordsInitials = (name: string): string =>
  name
    .split(/\s+/)
    .filter(Boolean)
    .slice(0, 2)
    .map(([first]) => first)
    .join('')
    .toUpperCase() || '?';

/** The two characters that a name begins with, as they are written; "?" without a name. */
export const firstTwoLetters = (name: string | null): string => [...(name ?? '')].slice(0, 2).join('') || '?';

const oneSpaced = (text: string): string => text.trim().replace(/\s+/g, ' ');

/** The last and the middle name as they are stored ("MBUYI WA KALONJI"). */
export const normaliseFamilyName = (text: string): string => oneSpaced(text).toUpperCase();

/** The first names as they are stored ("Marie-Claire"). */
export const normaliseGivenNames = (text: string): string => titleCaseName(oneSpaced(text));

/** The names that are given, in one line. */
export const joinNames = (...names: (string | null | undefined)[]): string =>
  oneSpaced(names.map((name) => name ?? '').join(' '));

/** What a file about somebody is called, such as "tuvela-croissance-mbuyi-élodie-2027-03-31.pdf". */
export const fileNameAbout = (name: string, what: string, extension = 'pdf'): string => {
  const person = name.toLowerCase().replace(/[^\p{L}\p{M}\p{N}]+/gu, '-');
  return `tuvela-${what}-${person}-${formatIsoDate(localNow())}.${extension}`;
};
