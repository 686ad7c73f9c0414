import { readPreference } from './preferences';

/** What the very first frame needs, before anything else of the application is there. */

export type Language = 'fr' | 'en';
export type ThemeMode = 'light' | 'dark';

export const languageKey = 'tuvela.locale';
export const themeKey = 'tuvela.theme_mode';

/** None as long as nobody has chosen one in the application. */
function chosenLanguage(): Language | null {
  const stored = readPreference(languageKey);
  return stored === 'fr' || stored === 'en' ? stored : null;
}

/**
 * Who speaks one of these here went to school in French: Lingala, Swahili, Tshiluba, Kikongo, Portuguese. Phones list
 * Tshiluba as "lu", and older ones the Swahili of the Congo as "swc".
 */
const besideFrench = /^(fr|ln|swc?|lua?|kg|pt)\b/i;

/** What the first of the phone's languages that says it tells; phones add English to all others by themselves. */
export function deviceLanguage(languages: readonly string[]): Language {
  const telling = languages.find((tag) => besideFrench.test(tag) || /^en\b/i.test(tag));
  return telling && besideFrench.test(telling) ? 'fr' : 'en';
}

/** The one chosen here, else the phone's. */
export const firstLanguage = (): Language =>
  chosenLanguage() ?? deviceLanguage(globalThis.navigator?.languages ?? []);

export const firstTheme = (): ThemeMode => (readPreference(themeKey) === 'dark' ? 'dark' : 'light');
