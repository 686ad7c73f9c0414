import { afterEach, expect, test, vi } from 'vitest';
import { phoneClock } from '../../../core/state/server_clock';
import { inOrderOfChoice, isAsPrescribed, lotsInSight, usableLots, withoutWildcards } from './lots';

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

test.each([
  ['2027-01-31 2027-02-20 2027-09-01 2028-01-01', '2027-09-01 2028-01-01 2027-02-20 2027-01-31'],
  ['2027-01-31 2027-02-20', '2027-02-20 2027-01-31'],
])(
  'of lots that expire on %s the first to be chosen is one that outlasts the treatment',
  (days, expected) => {
    const lotsOf = (strength: string) =>
      days.split(' ').map((expires_on) => ({
        product: { id: 'p', name: 'Dolokin', strength, form: null },
        lot: { id: expires_on, lot_number: 'l', expires_on, quantity: 9 },
      }));
    const prescribed = { medication_name: 'Paracétamol', strength: '500 mg', form: null };
    const ordered = inOrderOfChoice([...lotsOf('1 g'), ...lotsOf('500 mg')], prescribed, '2027-03-02');
    expect(ordered.map(({ lot }) => lot.id).join(' ')).toBe(`${expected} ${expected}`);
    expect(ordered[0]?.product.strength).toBe('500 mg');
  },
);

afterEach(() => {
  vi.useRealTimers();
  phoneClock.setState({ behind: null });
});

test('a phone that has fallen back by years still knows which lot expires soon', () => {
  vi.useFakeTimers({ now: new Date('2020-01-01T08:00:00Z') });
  phoneClock.setState({ behind: Date.parse('2027-01-31T08:00:00Z') - Date.now() });
  const lots = ['2027-01-31', '2028-01-01'].map((expires_on) => ({
    product: { id: 'p', name: 'Dolokin', strength: null, form: null },
    lot: { id: expires_on, lot_number: 'l', expires_on, quantity: 9 },
  }));
  const prescribed = { medication_name: 'Paracétamol', strength: null, form: null };
  expect(inOrderOfChoice(lots, prescribed)[0]?.lot.id).toBe('2028-01-01');
});

test('of many lots a few are in sight, the others by search, and always the chosen one', () => {
  const candidates = Array.from({ length: 303 }, (_, index) => ({
    product: { id: 'p', name: 'Dolokin', strength: '500 mg', form: 'Comprimé' },
    lot: { id: `${index}`, lot_number: `AB-${index}`, expires_on: '2028-01-01', quantity: 9 },
  }));
  const seen = (searched: string, chosen: string | null) =>
    lotsInSight(candidates, searched, chosen).map(({ lot }) => lot.id);
  expect(seen('', '2')).toEqual(['0', '1', '2', '3', '4']);
  expect(seen(' ab-30', '2')).toEqual(['2', '30', '300', '301', '302']);
  expect(seen('sirop', null)).toEqual([]);
});
