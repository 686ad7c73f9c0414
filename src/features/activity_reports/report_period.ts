import { serverNow } from '../../core/state/server_clock';
import type { Wording } from '../../core/text/wording';
import type { DayRange } from '../../core/ui/fields/date_range';

export const reportPeriods = {
  today: ["Aujourd'hui", 'Today'],
  yesterday: ['Hier', 'Yesterday'],
  week: ['Cette semaine', 'This week'],
  last_week: ['Semaine précédente', 'Last week'],
  month: ['Ce mois', 'This month'],
  last_month: ['Mois précédent', 'Last month'],
  custom: ['Période…', 'Custom…'],
} as const satisfies Record<string, Wording>;

export type ReportPeriod = keyof typeof reportPeriods;

/** The first and the last calendar day of a report. */
export type ReportDays = Required<DayRange>;

/** What somebody has chosen; the days stand only for a period of her own. */
export interface ReportChoice {
  period: ReportPeriod;
  days: ReportDays | null;
  organisationId: string | null;
}

const anHour = 3_600_000;
const dayLength = 24 * anHour;

/** Work is counted by the days of the capital, which has one hour less than the east of the country. */
export const todayInKinshasa = (): string =>
  new Date(serverNow().getTime() + anHour).toISOString().slice(0, 10);

const addDays = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * dayLength).toISOString().slice(0, 10);

const firstOfMonth = (day: string): string => `${day.slice(0, 7)}-01`;

/** The days of a period that goes by the calendar; weeks begin on Monday. */
export function reportPeriodRange(period: ReportPeriod, today: string): ReportDays {
  const monday = addDays(today, -((new Date(today).getUTCDay() + 6) % 7));
  const lastMonthEnd = addDays(firstOfMonth(today), -1);
  switch (period) {
    case 'yesterday':
      return { first: addDays(today, -1), last: addDays(today, -1) };
    case 'week':
      return { first: monday, last: today };
    case 'last_week':
      return { first: addDays(monday, -7), last: addDays(monday, -1) };
    case 'month':
      return { first: firstOfMonth(today), last: today };
    case 'last_month':
      return { first: firstOfMonth(lastMonthEnd), last: lastMonthEnd };
    default:
      return { first: today, last: today };
  }
}

/** How far back a period of one's own can begin. */
const yearsBack = 3;

export const selectableDays = (today: string): ReportDays => ({
  first: `${Number(today.slice(0, 4)) - yearsBack}-01-01`,
  last: today,
});

const isDay = (text: string | null): text is string =>
  text != null && /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(Date.parse(text));

/** What an address says was chosen; anything may stand there. */
export function choiceOf(query: URLSearchParams): ReportChoice {
  const named = query.get('period') ?? '';
  const [first, last] = [query.get('from'), query.get('to')];
  const days = isDay(first) && isDay(last) && first <= last ? { first, last } : null;
  const period = Object.hasOwn(reportPeriods, named) ? (named as ReportPeriod) : 'today';
  return {
    period: period === 'custom' && !days ? 'today' : period,
    days: period === 'custom' ? days : null,
    organisationId: query.get('org'),
  };
}

export function queryOf({ period, days, organisationId }: ReportChoice): URLSearchParams {
  return new URLSearchParams({
    period,
    ...(days && { from: days.first, to: days.last }),
    ...(organisationId && { org: organisationId }),
  });
}
