import { expect, test } from 'vitest';
import { frenchText } from '../../../core/text/wording';
import { doubtAboutQuantity, startingUnit } from './counted_medicines';
import { createPrescriptionLineDraft } from './prescription_line';

const line = (form: string, doseText: string, quantity: string, quantityUnit: string) => ({
  ...createPrescriptionLineDraft(),
  form,
  doseText,
  timesPerDay: 3,
  durationDays: '5',
  quantity,
  quantityUnit,
});

test.each([
  ['Comprimé', '2 comprimés', '30', 'cp', null],
  ['Comprimé', '2 comprimés', '1', 'boîte', 'au lieu de «\u00a01 boîte\u00a0»'],
  ['Comprimé dispersible', '2 comprimés', '15', 'comprimés', 'Il en faut 30'],
  ['Comprimé', '1/2 comprimé', '7,5', 'Comprimés', null],
  ['Gélule', '½ gélule', '7', 'gélules', 'Il en faut 7,5'],
  ['Comprimé', '1 1/2 comprimé', '15', 'comprimés', 'Il en faut 22,5'],
  ['Comprimé', '1½ comprimé', '22,5', 'comprimés', null],
  ['Gélule', '500 mg', '15', 'gélules', null],
  ['Gel', 'Couche mince', '1', 'tube', null],
  ['Sirop', '5 ml', '1', 'flacon', null],
])('%s, %s three times a day for five days: %s %s', (form, dose, quantity, unit, doubt) => {
  const asked = doubtAboutQuantity(line(form, dose, quantity, unit));
  if (doubt === null) expect(asked).toBeNull();
  else expect(frenchText(asked ?? '')).toContain(doubt);
});

test('a line starts with the unit in which its medicine is counted, and keeps a typed one otherwise', () => {
  const unit = (form: string, typed: string) =>
    frenchText(startingUnit({ catalogueItem: null, form }, typed));
  expect([unit('Gélule', 'boîte'), unit('Sirop', 'flacon'), unit('Sirop', 'comprimés')]).toEqual([
    'gélules',
    'flacon',
    '',
  ]);
});
