import { expect, test } from 'vitest';
import { createPrescriptionLineDraft, defaultDoseTimes } from './prescription_line';
import { doubtAboutFrequency } from './said_frequency';

test.each([
  ['1 comprimé 3 fois par jour', 3],
  ['1 cp 3x/j', 3],
  ['500 mg x 2/jour', 2],
  ['5 ml toutes les 8 heures', 3],
  ['1 comprimé matin et soir', 2],
  ['1 tablet twice a day', 2],
])('“%s” is asked about unless it is planned %i times a day', (doseText, said) => {
  const doubtAt = (timesPerDay: number) => {
    const doseTimes = defaultDoseTimes(timesPerDay);
    return doubtAboutFrequency({ ...createPrescriptionLineDraft(), doseText, timesPerDay, doseTimes });
  };
  expect(doubtAt(said)).toBeNull();
  expect(doubtAt(1)?.[0]).toContain(
    `${doseText}\u00a0» ne correspond pas aux prises par jour\u00a0: 1 (08:00)`,
  );
});

test.each([
  '1 comprimé',
  '50 mg',
  '½ gélule au coucher',
  '10 mg/kg/jour',
  '3 comprimés',
  '2 sachets / 24 h',
  '1 cp à 8 h / 12 h',
])('“%s” says nothing of how often', (doseText) =>
  expect(doubtAboutFrequency({ ...createPrescriptionLineDraft(), doseText })).toBeNull(),
);
