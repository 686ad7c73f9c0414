import { expect, test } from 'vitest';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { pickIn } from '../../../core/text/language';
import { birthSummary, nothingKnown } from './birth_data';
import { birthRecordOf, knownBirth } from './birth_questions';

test.each<[Partial<BirthInfoRow>, string]>([
  [{ gestational_age_days: 268, birth_weight_g: 3200 }, 'Âge gestationnel 38 SA 2 j · 3200 g'],
  [{ preterm: true }, 'prématuré(e) · Non renseignée — touchez pour compléter'],
  [{ birth_weight_g: 3200, birth_length_cm: 49.5, apgar_1: 8 }, '3200 g · 49.5 cm · Apgar 8/—/—'],
  [{ birth_weight_g: 3200, apgar_5: 8, corrected_age_days: 100 }, '3200 g · âge corrigé 3 mois'],
])('%o is told as "%s"', (info, summary) => {
  const shown = birthSummary(pickIn('fr'), { ...nothingKnown, ...info });
  expect(shown.replaceAll('\u00a0', ' ')).toBe(summary);
});

test.each([
  [38, null, 266],
  [38, 3, 269],
  [null, 3, null],
])('%o weeks and %o days of pregnancy are sent as %o days', (weeks, days, sent) => {
  expect(birthRecordOf({ ...knownBirth(nothingKnown), weeks, days }).gestational_age_days).toBe(sent);
});

test('what is known comes back as it was, unless somebody changes it', () => {
  const known = { ...nothingKnown, gestational_age_days: 268, birth_length_cm: 46.5, apgar_1: 0 };
  const { preterm: _preterm, corrected_age_days: _age, ...sent } = known;
  expect(birthRecordOf(knownBirth(known))).toEqual({ ...sent, neonatal_history: '' });
});
