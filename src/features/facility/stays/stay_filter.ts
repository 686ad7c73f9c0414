import { vocabulary } from '../../../core/text/vocabulary';

/** Which stays the console lists, in the order in which it is offered. */
export const stayFilters = vocabulary({
  CURRENT: ['En cours', 'Ongoing'],
  TO_CLOSE: ['À clôturer', 'To close'],
  MONTH: ['30 derniers jours', 'Last 30 days'],
  PLANNED: ['Planifiées', 'Planned'],
});

export type StayFilter = keyof typeof stayFilters.options;

export const toStayFilter = (text: string | undefined): StayFilter =>
  stayFilters.has(text) ? text : 'CURRENT';
