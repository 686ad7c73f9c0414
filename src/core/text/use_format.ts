import { type DateValue, formatDateText, formatDateTimeText, formatTimeText } from './dates';
import { type Language, useLanguage } from './language';
import { formatMinorAmount, formatMinorUnits } from './money';

const formatIn = (language: Language) => ({
  date: (value: DateValue) => formatDateText(language, value),
  dateTime: (value: DateValue) => formatDateTimeText(language, value),
  time: (value: DateValue) => formatTimeText(language, value),
  minorUnits: (amount: number, currency: string) => formatMinorUnits(language, amount, currency),
  minorAmount: (amount: number, currency: string) => formatMinorAmount(language, amount, currency),
});

export type Format = ReturnType<typeof formatIn>;

const formats: Record<Language, Format> = { fr: formatIn('fr'), en: formatIn('en') };

/** Days, times and money in the language in use. */
export const useFormat = (): Format => formats[useLanguage()];
