import { expect, test } from 'vitest';
import { notificationText } from './notification_texts';

test('a key that has no sentence yet still says something', () => {
  expect(notificationText('notifFromNextYear')).toContain('You have a new notification.');
  expect(notificationText('constructor')).toContain('Vous avez une nouvelle notification.');
});

test('a treatment is given to a child, and taken by its reader only where she is meant', () => {
  const says = (...about: Parameters<typeof notificationText>) => notificationText(...about)[0];
  expect(says('notifDoseReminder')).toContain('prenez-le');
  expect(says('notifDoseReminder', { is: 'family', id: 'c1', name: 'Nathan' })).toBe(
    "C'est l'heure d'un traitement pour Nathan : donnez-le, puis notez la prise.",
  );
  expect(says('notifDoseReminder', { is: 'someone' })).toBe(
    "C'est l'heure d'un traitement : voyez pour qui.",
  );
});
