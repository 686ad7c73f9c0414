import type { Language } from './language';

/** What the backend or a form holds: a calendar day ("2027-01-31"), an instant, or nothing. */
export type DateValue = string | Date | null | undefined;

const datePattern =
  /^(\d{4})-(\d\d)-(\d\d)(?:[T ](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)(?:(Z)|([+-]\d\d):?(\d\d)?)?)?$/i;

/** A calendar day is midnight in the phone's own zone, an instant is itself; null when the text is no date. */
export function parseDateText(value: DateValue): Date | null {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : value;
  const parts = datePattern.exec(value?.trim() ?? '');
  if (!parts) return null;
  const [, year, month, day, time, utc = '', hours, minutes = '00'] = parts;
  const midnight = new Date(Number(year), Number(month) - 1, Number(day));
  if (formatIsoDate(midnight) !== `${year}-${month}-${day}`) return null;
  if (!time) return midnight;
  const zone = hours ? `${hours}:${minutes}` : utc.toUpperCase();
  const instant = new Date(`${year}-${month}-${day}T${time}${zone}`);
  return Number.isNaN(instant.getTime()) ? null : instant;
}

const padded = (value: number, length: number) => String(value).padStart(length, '0');

/** The day as the backend writes it: `toISOString` would give yesterday in the first hours after midnight. */
export const formatIsoDate = (date: Date): string =>
  `${padded(date.getFullYear(), 4)}-${padded(date.getMonth() + 1, 2)}-${padded(date.getDate(), 2)}`;

const dayFormats: Partial<Record<Language, Intl.DateTimeFormat>> = {};

/**
 * Making a formatter takes long on a cheap phone, so each is made once. It would keep the zone of that
 * moment while its owner travels on; that is why it is given the local day as if it were one in UTC.
 */
function formatDay(language: Language, date: Date): string {
  dayFormats[language] ??= new Intl.DateTimeFormat(language === 'en' ? 'en-GB' : 'fr', {
    day: 'numeric',
    month: 'short',
    year: 'numeric',
    timeZone: 'UTC',
  });
  return dayFormats[language].format(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
}

/** The country reads the clock from 0 to 24 in both languages. */
const formatClock = (date: Date) => `${padded(date.getHours(), 2)}:${padded(date.getMinutes(), 2)}`;

const unreadable = '—';

export function formatDateText(language: Language, value: DateValue): string {
  const date = parseDateText(value);
  return date ? formatDay(language, date) : unreadable;
}

export function formatDateTimeText(language: Language, value: DateValue): string {
  const date = parseDateText(value);
  return date ? `${formatDay(language, date)} ${formatClock(date)}` : unreadable;
}

/** The hours and minutes of an instant, written alike in both languages. */
export function formatTimeText(_language: Language, value: DateValue): string {
  const date = parseDateText(value);
  return date ? formatClock(date) : unreadable;
}
