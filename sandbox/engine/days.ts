import { Refusal } from './refusal';

const dayLength = 86_400_000;

/** Whether a text is a calendar day, such as "2027-01-31". */
export function isDay(text: string): boolean {
  const date = new Date(`${text}T00:00:00.000Z`);
  return !Number.isNaN(date.getTime()) && date.toISOString().slice(0, 10) === text;
}

/** Reckons with such days. */
export const addDays = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * dayLength).toISOString().slice(0, 10);

export const daysBetween = (first: string, last: string): number =>
  Math.round((Date.parse(last) - Date.parse(first)) / dayLength);

export const addYears = (day: string, years: number): string => {
  const date = new Date(day);
  date.setUTCFullYear(date.getUTCFullYear() + years);
  return date.toISOString().slice(0, 10);
};

/** Hours of the day, such as "08:00"; no instant could be made of anything else. */
export function mustBeHours(times: readonly string[]): void {
  const areHours = times.every((time) => /^([01]\d|2[0-3]):[0-5]\d$/.test(time));
  if (!areHours || times.length > 24) throw new Refusal('FIELDS_MISSING');
}

/** The instant of an hour of a day, "08:00", where clocks are so many hours ahead of UTC. */
export const instantOf = (day: string, time: string, hoursAhead: number): string =>
  new Date(`${day}T${time}+0${hoursAhead}:00`).toISOString();

/** The same day of another month, or the last one where that is shorter. */
export function addMonths(day: string, months: number): string {
  const first = new Date(`${day.slice(0, 7)}-01T00:00:00.000Z`);
  first.setUTCMonth(first.getUTCMonth() + months + 1, 0);
  const last = first.toISOString().slice(0, 10);
  const wanted = `${last.slice(0, 8)}${day.slice(8)}`;
  return wanted < last ? wanted : last;
}
