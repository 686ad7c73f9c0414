import { expect, test } from 'vitest';
import { employersSpending } from './employer_spending';
import { companyIn } from './employers';

const people = ['a', 'b', 'c', 'd', 'e'];
const care = (membershipId: string, serviceDate = '2027-02-01') => ({
  membershipId,
  lines: [
    { category: 'LAB' as const, serviceDate, billedMinor: 100, recognisedMinor: 100, insurerMinor: 100 },
  ],
});
const employed = (membershipId: string, addedOn = '2026-01-01', leftOn: string | null = null) => ({
  membershipId,
  addedOn,
  leftOn,
});
const all = people.map((each) => care(each));
const [first = '', ...others] = people;

test.each([
  ['five people', all, people.map((each) => employed(each)), [['LAB', 500]]],
  ['four people', all, others.map((each) => employed(each)), []],
  [
    'one who has left since',
    all,
    [employed(first, '2026-01-01', '2027-03-01'), ...others.map((each) => employed(each))],
    [['LAB', 500]],
  ],
  [
    'care after she had left',
    all,
    [employed(first, '2026-01-01', '2027-01-31'), ...others.map((each) => employed(each))],
    [],
  ],
  [
    'care before she was added',
    all,
    [employed(first, '2027-02-02'), ...others.map((each) => employed(each))],
    [],
  ],
  [
    'care of the year before',
    people.map((each) => care(each, '2026-12-31')),
    people.map((each) => employed(each)),
    [],
  ],
] as const)('an employer reads what %s cost', (_who, billed, employees, spending) => {
  expect(employersSpending(billed, employees, '2027')).toEqual(spending);
});

test('a company is the same without accents, points and its legal form', () => {
  for (const written of ['Transports Mbila', 'TRANSPORTS MBILA S.A.R.L.', 'Éts Transports-Mbila'])
    expect(companyIn(written)).toBe('transports mbila');
  expect(companyIn('Transports Mbala')).not.toBe('transports mbila');
});
