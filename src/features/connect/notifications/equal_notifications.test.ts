import { expect, test } from 'vitest';
import { joinEqual } from './equal_notifications';
import type { ToldNotification } from './notification_service';

const row = (id: string, more: Partial<ToldNotification> = {}): ToldNotification => ({
  id,
  category: 'DOSE_REMINDER',
  priority: 'normal',
  titleKey: 'notifDoseReminder',
  payload: {},
  createdAt: '2027-01-31T12:10:00Z',
  read: false,
  text: "C'est l'heure d'un traitement",
  locations: ['/medications'],
  ...more,
});

test('only equal sentences of one day that lead to the same place become one line', () => {
  const rows = [
    row('evening'),
    row("a child's", { locations: ['/family/c1'] }),
    row('morning', { createdAt: '2027-01-31T08:10:00Z' }),
    row('urgent', { priority: 'urgent' }),
    row('the day before', { createdAt: '2027-01-30T12:10:00Z' }),
  ];
  expect(joinEqual(rows).map((joined) => joined.map(({ id }) => id))).toEqual([
    ['evening', 'morning'],
    ["a child's"],
    ['urgent'],
    ['the day before'],
  ]);
});
