import { useToday } from '../state/today';
import {
  type DateValue,
  formatDateText,
  formatDateTimeText,
  formatDayTitle,
  formatFullMoment,
  formatMoment,
  formatMonthTitle,
  formatNearDay,
  formatTimeText,
  formatZone,
} from './dates';
import { type Language, useLanguage } from './language';
import { formatMinorAmount, formatMinorUnits } from './money';
import { formatQuantity } from './numbers';

export const formatIn = (language: Language) => ({
  date: (value: DateValue) => formatDateText(language, value),
  dateTime: (value: DateValue) => formatDateTimeText(language, value),
  /** "Aujourd'hui à 10:25"; for whatever has no form of its own. */
  moment: (value: DateValue) => formatMoment(language, value),
  /** "mardi 29 décembre à 07:10"; for what somebody else reads later. */
  fullMoment: (date: Date) => formatFullMoment(language, date),
  /** "Hier", "28 déc."; beside a time that stands apart. */
  nearDay: (value: DateValue) => formatNearDay(language, value),
  /** "Hier", "Lundi 28 décembre". */
  dayTitle: (value: DateValue) => formatDayTitle(language, value),
  /** "Décembre 2026". */
  monthTitle: (date: Date) => formatMonthTitle(language, date),
  time: (value: DateValue) => formatTimeText(language, value),
  /** ", heure de Lubumbashi"; for behind a time that somebody reads elsewhere too. */
  zone: (value: DateValue) => formatZone(language, value),
  quantity: (value: number) => formatQuantity(language, value),
  minorUnits: (amount: number, currency: string) => formatMinorUnits(language, amount, currency),
  minorAmount: (amount: number, currency: string) => formatMinorAmount(language, amount, currency),
});

export type Format = ReturnType<typeof formatIn>;

const formats: Record<Language, Format> = { fr: formatIn('fr'), en: formatIn('en') };

/** Days, times and money in the language in use. */
export function useFormat(): Format {
  useToday();
  return formats[useLanguage()];
}
