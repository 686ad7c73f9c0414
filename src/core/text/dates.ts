import { localNow } from '../state/server_clock';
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

/** The calendar day so many days after that one, or before it, as its midnight. */
export const dayFrom = (day: Date, days: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + days);

const dayStyles = {
  full: { day: 'numeric', month: 'short', year: 'numeric' },
  /** For a day near enough to need no year. */
  short: { day: 'numeric', month: 'short' },
  title: { weekday: 'long', day: 'numeric', month: 'long' },
  month: { month: 'long', year: 'numeric' },
  titleWithYear: { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' },
} as const;

const dayFormats = new Map<string, Intl.DateTimeFormat>();

/**
 * Making a formatter takes long on a cheap phone, so each is made once. It would keep the zone of that
 * moment while its owner travels on; that is why it is given the local day as if it were one in UTC.
 */
function formatDay(language: Language, date: Date, style: keyof typeof dayStyles = 'full'): string {
  const key = `${language} ${style}`;
  const format =
    dayFormats.get(key) ??
    new Intl.DateTimeFormat(language === 'en' ? 'en-GB' : 'fr', { ...dayStyles[style], timeZone: 'UTC' });
  dayFormats.set(key, format);
  const plain = format.format(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
  const isFirst = language === 'fr' && style !== 'month' && date.getDate() === 1;
  const day = isFirst ? plain.replace(/\b1\b/, '1er') : plain;
  // Among other facts a day stays in one line; as a title it may need two.
  return style === 'full' || style === 'short' ? day.replaceAll(' ', '\u00a0') : day;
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

/** The two hours that the country reads, by their minutes ahead of UTC. */
const ownHours = new Map<number, Record<Language, string>>([
  [60, { fr: 'heure de Kinshasa', en: 'Kinshasa time' }],
  [120, { fr: 'heure de Lubumbashi', en: 'Lubumbashi time' }],
]);

/** The phone's own zone, ", heure de Lubumbashi", for behind an hour that somebody else reads in another place. */
export function formatZone(language: Language, value: DateValue): string {
  const date = parseDateText(value);
  if (!date) return '';
  const ahead = -date.getTimezoneOffset();
  const own = ownHours.get(ahead)?.[language];
  if (own) return `, ${own}`;
  const [hours, minutes] = [Math.trunc(Math.abs(ahead) / 60), Math.abs(ahead) % 60];
  const offset = minutes ? `${hours}:${padded(minutes, 2)}` : hours;
  return `\u00a0(UTC${ahead ? (ahead < 0 ? '-' : '+') + offset : ''})`;
}

const nearDays: Record<Language, Record<number, string>> = {
  fr: { [-1]: 'Hier', 0: "Aujourd'hui", 1: 'Demain' },
  en: { [-1]: 'Yesterday', 0: 'Today', 1: 'Tomorrow' },
};

const msPerDay = 86_400_000;

/** Counts calendar days, of which one in spring is shorter than others. */
const daysFrom = (now: Date, date: Date): number =>
  Math.round((new Date(date).setHours(0, 0, 0, 0) - new Date(now).setHours(0, 0, 0, 0)) / msPerDay);

/** In January "28 déc." is the last one; the year is told where another may be meant. */
const needsNoYear = (now: Date, date: Date): boolean =>
  date.getFullYear() === now.getFullYear() || Math.abs(daysFrom(now, date)) < 183;

/** A day as people say it: "Hier", "28 déc.". */
export function formatNearDay(language: Language, value: DateValue, now = localNow()): string {
  const date = parseDateText(value);
  if (!date) return unreadable;
  const style = needsNoYear(now, date) ? 'short' : 'full';
  return nearDays[language][daysFrom(now, date)] ?? formatDay(language, date, style);
}

/** When something happened or will happen: "Aujourd'hui à 10:25". */
export function formatMoment(language: Language, value: DateValue, now = localNow()): string {
  const date = parseDateText(value);
  if (!date) return unreadable;
  return `${formatNearDay(language, date, now)} ${language === 'en' ? 'at' : 'à'} ${formatClock(date)}`;
}

/** A day that is read much later, and by somebody else: "mardi 29 décembre à 07:10". */
export function formatFullMoment(language: Language, date: Date): string {
  return `${formatDay(language, date, 'title')} ${language === 'en' ? 'at' : 'à'} ${formatClock(date)}`;
}

/** Names a month above what belongs to it: "Décembre 2026". */
export function formatMonthTitle(language: Language, date: Date): string {
  const title = formatDay(language, date, 'month');
  return title.charAt(0).toUpperCase() + title.slice(1);
}

/** Names a day above what belongs to it: "Hier", "Lundi 28 décembre". */
export function formatDayTitle(language: Language, value: DateValue, now = localNow()): string {
  const date = parseDateText(value);
  if (!date) return unreadable;
  const title = formatDay(language, date, needsNoYear(now, date) ? 'title' : 'titleWithYear');
  return nearDays[language][daysFrom(now, date)] ?? title.charAt(0).toUpperCase() + title.slice(1);
}
