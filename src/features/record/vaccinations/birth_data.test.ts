import { expect, test } from 'vitest';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { pickIn } from '../../../core/text/language';
import { birthRecordOf, birthSummary, nothingKnown, typedBirth, unreadableIn } from './birth_data';

test.each<[Partial<BirthInfoRow>, string]>([
  [{ gestational_age_days: 268, birth_weight_g: 3200 }, 'Âge gestationnel 38 SA 2 j · 3200 g'],
  [{ preterm: true }, 'prématuré(e) · Non renseignée — touchez pour compléter'],
  [{ birth_weight_g: 3200, birth_length_cm: 49.5, apgar_1: 8 }, '3200 g · 49,5 cm · Apgar 8/—/—'],
  [{ birth_weight_g: 3200, apgar_5: 8, corrected_age_days: 100 }, '3200 g · âge corrigé 3 mois'],
])('%o is told as "%s"', (info, summary) => {
  const shown = birthSummary(pickIn('fr'), { ...nothingKnown, ...info });
  expect(shown.replaceAll('\u00a0', ' ')).toBe(summary);
});

const typed = typedBirth(nothingKnown);

test.each([
  [{ weeks: '38' }, { gestational_age_days: 266 }],
  [{ days: '3' }, { gestational_age_days: null }],
  [
    { birth_length_cm: ' 49,5 ', neonatal_history: ' Ictère ' },
    { birth_length_cm: 49.5, neonatal_history: 'Ictère' },
  ],
])('%o is sent as %o', (entered, sent) => {
  expect(birthRecordOf({ ...typed, ...entered })).toMatchObject(sent);
});

test('what is known comes back as it was, unless somebody changes it', () => {
  const known = { ...nothingKnown, gestational_age_days: 268, birth_length_cm: 46.5, apgar_1: 0 };
  const { preterm: _preterm, corrected_age_days: _age, ...sent } = known;
  expect(birthRecordOf(typedBirth(known))).toEqual({ ...sent, neonatal_history: '' });
});

test('a field that is filled in but holds no such number is found', () => {
  const entered = { weeks: 'x', birth_weight_g: '3,2', birth_length_cm: '49,5', apgar_1: '  ' };
  expect(unreadableIn({ ...typed, ...entered })).toEqual(['weeks', 'birth_weight_g']);
});
