import { expect, test } from 'vitest';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { pickIn } from '../../../core/text/language';
import {
  createPrescriptionLineDraft,
  defaultDoseTimes,
  lineProblems,
  namedBy,
  type PrescriptionLineDraft,
  prescriptionAiContext,
  toPrescriptionItem,
} from './prescription_line';

const product = (changes: Partial<MedicineRow>): MedicineRow => ({
  id: 'p1',
  brand_name: null,
  dci: null,
  strength: null,
  form: null,
  route: null,
  presentation: null,
  rdc_status: 'AMM_VALID',
  product_kind: 'MEDICINE',
  lnme_dci: false,
  ...changes,
});

const line = (changes: Partial<PrescriptionLineDraft>): PrescriptionLineDraft => ({
  ...createPrescriptionLineDraft(),
  doseText: ' 1 comprimé ',
  quantity: '10',
  quantityUnit: 'comprimés',
  ...changes,
});

test.each([
  [1, '08:00'],
  [2, '08:00 20:00'],
  [3, '08:00 14:00 20:00'],
  [4, '07:00 12:00 17:00 22:00'],
  [5, '06:00 10:00 14:00 18:00 22:00'],
  [6, '06:00 09:00 12:00 15:00 18:00 22:00'],
])('%i doses a day lie at hours at which people are awake', (count, times) => {
  expect(defaultDoseTimes(count).join(' ')).toBe(times);
});

test('a product is written with its ingredient first, and its brand where that is another name', () => {
  const nameOf = (changes: Partial<MedicineRow>) => namedBy(product(changes)).medicationName;
  expect(nameOf({ dci: 'Paracétamol', brand_name: 'Dolokin' })).toBe('Paracétamol (Dolokin)');
  expect(nameOf({ dci: 'Quinine', brand_name: 'Quinine' })).toBe('Quinine');
  expect(nameOf({ brand_name: 'Vita Ndimo' })).toBe('Vita Ndimo');
});

test('a line says what was typed, and how often in words, with the instructions behind', () => {
  const chosen = line({
    ...namedBy(product({ dci: 'Amlodipine', strength: '5 mg' })),
    timesPerDay: 2,
    doseTimes: defaultDoseTimes(2),
    durationDays: '7',
    quantity: '1,5',
  });
  expect(toPrescriptionItem(pickIn('en'), chosen)).toEqual({
    catalog_id: 'p1',
    require_catalog: true,
    medication_name: 'Amlodipine',
    strength: '5 mg',
    form: '',
    dose_text: '1 comprimé',
    frequency_text: '2 times a day (08:00, 20:00)',
    times_per_day: 2,
    dose_times: ['08:00', '20:00'],
    duration_days: 7,
    quantity: 1.5,
    quantity_unit: 'comprimés',
  });

  const byHand = toPrescriptionItem(
    pickIn('fr'),
    line({ offCatalogueReason: 'Préparation', instructions: ' Le soir ' }),
  );
  expect(byHand).toMatchObject({
    off_catalog_reason: 'Préparation',
    frequency_text: '1 fois par jour (08:00), Le soir',
  });
  expect(byHand).not.toHaveProperty('catalog_id');
  expect(byHand).not.toHaveProperty('duration_days');
});

test('what a product lacks is missing, and no quantity is guessed', () => {
  const without = namedBy(product({ dci: 'Charbon activé' }));
  expect(Object.keys(lineProblems(line(without)))).toEqual(['strength', 'form']);
  const chosen = { ...without, strength: '50 g', form: 'Poudre' };
  expect(lineProblems(line(chosen))).toEqual({});
  for (const quantity of ['1.2.3', '0', '1.000'])
    expect(Object.keys(lineProblems(line({ ...chosen, quantity })))).toEqual(['quantity']);
  expect(Object.keys(lineProblems(line({ ...chosen, durationDays: '0' })))).toEqual(['durationDays']);
  expect(Object.keys(lineProblems(line({ quantity: ' ' })))).toEqual([
    'quantity',
    'medicationName',
    'strength',
    'form',
    'offCatalogueReason',
  ]);
});

test('the AI reads only what has a name', () => {
  const named = line({ medicationName: 'Paracétamol', strength: '500 mg', durationDays: '5' });
  expect(prescriptionAiContext([line({}), named, line({ medicationName: 'Fer' })])).toBe(
    'Paracétamol 500 mg 1 comprimé 1x/j 5 j ; Fer 1 comprimé 1x/j',
  );
});
