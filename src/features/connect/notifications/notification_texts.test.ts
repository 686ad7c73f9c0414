import { expect, test } from 'vitest';
import { isAboutPatient, notificationText } from './notification_texts';
import { accountTexts } from './texts/account_texts';
import { consultationTexts } from './texts/consultation_texts';
import { emergencyTexts } from './texts/emergency_texts';
import { organisationTexts } from './texts/organisation_texts';
import { treatmentTexts } from './texts/treatment_texts';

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

test('nothing that may be about a child is said as if its reader were meant', () => {
  const keys = [consultationTexts, treatmentTexts, emergencyTexts, organisationTexts, accountTexts]
    .flatMap((texts) => Object.keys(texts))
    .filter(isAboutPatient);
  const said = keys.flatMap((key) =>
    [{ is: 'someone' } as const, { is: 'family', id: 'c1', name: 'Nathan' } as const].flatMap((whom) =>
      notificationText(key, whom),
    ),
  );
  expect(said.length).toBeGreaterThan(200);
  expect(said.filter((text) => /(?<!rendez-)\b(vous|votre|vos|you|your)\b/i.test(text))).toEqual([]);
});
