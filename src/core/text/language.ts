import { create } from 'zustand';
import { readPreference, writePreference } from '../state/preferences';

export type Language = 'fr' | 'en';

const preferenceKey = 'tuvela.locale';

/** None as long as nobody has chosen one in the application. */
export function chosenLanguage(): Language | null {
  const stored = readPreference(preferenceKey);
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

/** The language in use: the one chosen here, else the phone's. */
export const localeProvider = create<{ language: Language }>(() => ({
  language: chosenLanguage() ?? deviceLanguage(globalThis.navigator?.languages ?? []),
}));

export const LocaleController = {
  setLanguage(code: string): void {
    const language: Language = code === 'en' ? 'en' : 'fr';
    localeProvider.setState({ language });
    writePreference(preferenceKey, language);
  },
};

/** Tells the browser and screen readers which language the page speaks. */
export function followLanguage(): void {
  const apply = ({ language }: { language: Language }) => {
    document.documentElement.lang = language;
  };
  apply(localeProvider.getState());
  localeProvider.subscribe(apply);
}

export const useLanguage = (): Language => localeProvider((state) => state.language);
export const currentLanguage = (): Language => localeProvider.getState().language;

export type PickLocalized = <Value>(french: Value, english: Value) => Value;

/** French puts a blank before some signs; without this a line could begin with one. */
const holdSigns = <Value>(french: Value): Value =>
  typeof french === 'string'
    ? (french.replace(/ (?=[:;?!»%])/g, '\u00a0').replace(/« /g, '«\u00a0') as Value)
    : french;

export const pickIn =
  (language: Language): PickLocalized =>
  (french, english) =>
    language === 'en' ? english : holdSigns(french);

/** Chooses between the French and the English form of what a page shows, and follows a change of language. */
export const usePickLocalized = (): PickLocalized => pickIn(useLanguage());

/** The same choice outside a view. */
export const pickLocalized: PickLocalized = (french, english) => pickIn(currentLanguage())(french, english);
