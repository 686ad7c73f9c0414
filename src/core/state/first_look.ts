import { readPreference } from './preferences';

/** What the very first frame needs, before anything else of the application is there. */

export type Language = 'fr' | 'en';
export type ThemeMode = 'light' | 'dark';

export const languageKey = 'tuvela.locale';
export const themeKey = 'tuvela.theme_mode';

/** None as long as nobody has chosen one in the application. */
export function chosenLanguage(): Language | null {
  const stored = readPreference(languageKey);
  return stored === 'fr' || stored === 'en' ? stored : null;
}

/** The first of the phone's languages that the application speaks; English when it speaks none of them. */
export function deviceLanguage(languages: readonly string[]): Language {
  for (const tag of languages) {
    const code = tag.toLowerCase().split('-')[0];
    if (code === 'fr' || code === 'en') return code;
  }
  return 'en';
}

/** The one chosen here, else the phone's. */
export const firstLanguage = (): Language =>
  chosenLanguage() ?? deviceLanguage(globalThis.navigator?.languages ?? []);

export const firstTheme = (): ThemeMode => (readPreference(themeKey) === 'dark' ? 'dark' : 'light');
