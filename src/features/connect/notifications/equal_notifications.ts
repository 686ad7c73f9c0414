import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { frenchText } from '../../../core/text/wording';
import type { NotificationRow, ToldNotification } from './notification_service';

/** Equal sentences of one day that lead to the same place are read as one: eight doses, or five messages of one person. */
export function joinEqual(rows: readonly ToldNotification[]): [ToldNotification, ...ToldNotification[]][] {
  const joined = new Map<string, [ToldNotification, ...ToldNotification[]]>();
  for (const row of rows) {
    const date = parseDateText(row.createdAt);
    const key = [date && formatIsoDate(date), frenchText(row.text), row.priority, ...row.locations].join(' ');
    const others = joined.get(key);
    if (others) others.push(row);
    else joined.set(key, [row]);
  }
  return [...joined.values()];
}

/** When they came, in the order of the day. */
export const timesOf = (rows: readonly NotificationRow[], time: (instant: string) => string): string =>
  [...new Set(rows.map(({ createdAt }) => time(createdAt)).reverse())].join(', ');
