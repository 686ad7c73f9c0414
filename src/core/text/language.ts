import { create } from 'zustand';
import { firstLanguage, type Language, languageKey } from '../state/first_look';
import { writePreference } from '../state/preferences';

export type { Language };

/** The language in use: the one chosen here, else the phone's. */
const localeProvider = create<{ language: Language }>(() => ({
  language: firstLanguage(),
}));

export const LocaleController = {
  setLanguage(code: string): void {
    const language: Language = code === 'en' ? 'en' : 'fr';
    localeProvider.setState({ language });
    writePreference(languageKey, language);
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
