import { addDays, addMonths, daysBetween } from '../engine/days';

export interface Period {
  from: string;
  to: string;
}

const daysInWeek = 7;
const isMonday = (day: string): boolean => new Date(day).getUTCDay() === 1;
const isLastOfMonth = (day: string): boolean => addDays(day, 1).endsWith('-01');

/**
 * What a period is compared with: from the first of a month on the same days of the month before, from a Monday on those
 * of the week before, else as many days as lie just before it.
 */
export function previousPeriod({ from, to }: Period): Period {
  const days = daysBetween(from, to) + 1;
  if (from.endsWith('-01') && to.slice(0, 7) === from.slice(0, 7) && days > 1) {
    const lastDay = addDays(from, -1);
    return { from: addMonths(from, -1), to: isLastOfMonth(to) ? lastDay : addMonths(to, -1) };
  }
  const step = isMonday(from) && days > 1 && days <= daysInWeek ? daysInWeek : days;
  return { from: addDays(from, -step), to: addDays(to, -step) };
}

export const isWithin = ({ from, to }: Period, day: string): boolean => day >= from && day <= to;

/** As French documents write it: "31/01/2027". */
export const frenchDay = (day: string): string => day.split('-').reverse().join('/');
