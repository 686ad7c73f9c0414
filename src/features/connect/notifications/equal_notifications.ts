import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { notificationRoute } from './notification_routes';
import type { NotificationRow } from './notification_service';

/** Equal sentences of one day that lead to the same place are read as one: eight doses, or five messages of one person. */
export function joinEqual<Row extends NotificationRow>(rows: readonly Row[]): [Row, ...Row[]][] {
  const joined = new Map<string, [Row, ...Row[]]>();
  for (const row of rows) {
    const { category, titleKey, payload, priority } = row;
    const date = parseDateText(row.createdAt);
    const place = notificationRoute(category, titleKey, payload);
    const key = [date && formatIsoDate(date), titleKey, priority, place].join(' ');
    const others = joined.get(key);
    if (others) others.push(row);
    else joined.set(key, [row]);
  }
  return [...joined.values()];
}

/** When they came, in the order of the day. */
export const timesOf = (rows: readonly NotificationRow[], time: (instant: string) => string): string =>
  rows
    .map(({ createdAt }) => time(createdAt))
    .reverse()
    .join(', ');
