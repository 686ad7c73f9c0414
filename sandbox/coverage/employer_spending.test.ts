import { expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';
import { seedProgrammeId } from './employer_seeds';
import { employersSpending } from './employer_spending';
import { companyIn, programmeView } from './employers';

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

test('what members had paid themselves was spent as well', () => {
  const tables = createTables();
  const now = () => Date.parse('2026-06-01T10:00:00Z');
  const world = new World(everything, tables, new Clock(now), new FileStore(tables));
  everything.sowSeeds(world);
  const [member] = tables.insuranceMemberships.where(({ status }) => status === 'ACTIVE');
  const [employee] = tables.programmeEmployees.all();
  const [claim] = tables.insuranceClaims.all();
  if (!member || !employee || !claim) throw new Error('Nothing is seeded');
  for (const ref of people) {
    const { id: membershipId } = tables.insuranceMemberships.insert({ ...member, id: `member ${ref}` });
    tables.programmeEmployees.insert({ ...employee, id: `employee ${ref}`, ref, membershipId });
    const repaid = { category: 'TELECONSULTATION', serviceDate: '2026-05-01', approvedMinor: 200 } as const;
    tables.insuranceClaims.insert({ ...claim, ...repaid, id: `claim ${ref}`, membershipId });
  }
  const programme = tables.employerProgrammes.mustGet(seedProgrammeId);
  expect(programmeView(world, programme, false).spending_by_category).toContainEqual({
    category: 'TELECONSULTATION',
    insurer_minor: 1000,
    currency: 'USD',
  });
});

test('a company is the same without accents, points and its legal form', () => {
  for (const written of ['Transports Mbila', 'TRANSPORTS MBILA S.A.R.L.', 'Éts Transports-Mbila'])
    expect(companyIn(written)).toBe('transports mbila');
  expect(companyIn('Transports Mbala')).not.toBe('transports mbila');
});
