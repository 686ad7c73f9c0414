import { expect, test } from 'vitest';
import { isAsPrescribed, usableLots, withoutWildcards } from './lots';

test('a name is looked for as it is written', () => {
  expect(withoutWildcards('Chlorhexidine 0,5 % a_b\\c')).toBe('Chlorhexidine 0,5 \\% a\\_b\\\\c');
});

test('a lot is sold until its last day has ended, and as long as something is in it', () => {
  const lot = (id: string, expires_on: string, quantity: number) => ({
    id,
    lot_number: id,
    expires_on,
    quantity,
  });
  const product = { id: 'p', name: 'Dolokin', strength: null, form: null };
  const lots = [
    lot('yesterday', '2027-01-30', 5),
    lot('today', '2027-01-31', 0.5),
    lot('empty', '2028-01-01', 0),
    lot('good', '2028-01-01', 9),
  ];
  const found = usableLots([{ ...product, inventory_lots: lots }], '2027-01-31');
  expect(found.map((candidate) => candidate.lot.id)).toEqual(['today', 'good']);
});

test.each([
  ['500mg', 'comprime', true],
  ['1 g', 'Comprimé', false],
  ['500 mg', 'Sirop', false],
  [null, 'Comprimé', false],
])('a lot of %s, %s is what was prescribed: %s', (strength, form, expected) => {
  const lot = { id: 'l', lot_number: 'l', expires_on: '2028-01-01', quantity: 9 };
  const prescribed = { medication_name: 'Paracétamol', strength: '500 mg', form: 'Comprimé' };
  expect(isAsPrescribed({ product: { id: 'p', name: 'Dolokin', strength, form }, lot }, prescribed)).toBe(
    expected,
  );
});
