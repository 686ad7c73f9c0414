import { describe, expect, test } from 'vitest';
import type { JsonMap } from '../../../core/backend/json_map';
import { problemsIn } from '../../../core/form/form_problems';
import type { EducationCatalog } from '../../../core/reference/education_catalog';
import { frenchText } from '../../../core/text/wording';
import { educationSummary, filledInEntry } from './education_entry';
import { educationQuestions } from './education_questions';
import { experienceSince } from './practice_start';
import { seedPrimarySpecialty, specialtiesPayload } from './specialties';
import {
  affiliationsPayload,
  joinWorkplaces,
  removedWorkplaces,
  withoutWorkplace,
  withWorkplace,
} from './workplaces';

describe('where a professional works', () => {
  const elikya = { org_id: '1', name: 'Hôpital Elikya', type: 'HOSPITAL', city: 'Kinshasa' };
  const practice = { other_name: 'Cabinet Mapendo', name: 'Cabinet Mapendo', other_city: 'Uvira' };

  test('the first facility is the main one, until it goes', () => {
    const both = withWorkplace(withWorkplace([], elikya), practice);
    expect(both.map(({ is_primary }) => is_primary)).toEqual([true, false]);
    expect(withWorkplace(both, { ...elikya, name: 'Elikya' })).toBe(both);
    expect(withoutWorkplace(both, 0)).toEqual([{ ...practice, is_primary: true }]);
    expect(withoutWorkplace(withoutWorkplace(both, 0), 0)).toEqual([]);
  });

  test('what others have confirmed or ended since she began is none of her changes', () => {
    const here = { ...elikya, status: 'CONFIRMED', is_primary: true };
    const village = { org_id: '2', name: 'Tshikula', status: 'PENDING', is_primary: false };
    const confirmed = { org_id: '3', name: 'Nguvu', status: 'CONFIRMED', is_primary: false };
    const added = { org_id: '4', name: 'Mapendo' };
    const left = [here, added];
    const removed = removedWorkplaces([here, village], left, []);
    expect(removed).toEqual(['2']);
    expect(joinWorkplaces(left, removed, [here, village, confirmed])).toEqual([here, added, confirmed]);
    expect(joinWorkplaces(left, removed, [village])).toEqual([{ ...added, is_primary: true }]);
    expect(removedWorkplaces(left, [...left, village], removed)).toEqual([]);
  });

  test('a registered facility is sent by its id, another one by its name', () => {
    expect(affiliationsPayload([{ ...elikya, is_primary: true }, practice, {}])).toEqual([
      { org_id: '1', is_primary: true },
      { other_name: 'Cabinet Mapendo', other_city: 'Uvira', is_primary: false },
      { other_name: null, is_primary: false },
    ]);
  });
});

test('only chosen specialties are sent', () => {
  const entries = [{ code: 'CARDIOLOGY', is_primary: true, complementary: ' ' }, { areas: ['X'] }];
  expect(specialtiesPayload(entries)).toEqual([{ code: 'CARDIOLOGY', is_primary: true, areas: [] }]);
  expect(seedPrimarySpecialty({ specialty: 'CARDIOLOGY' }).specialties).toEqual([
    { code: 'CARDIOLOGY', is_primary: true, areas: [] },
  ]);
  expect(seedPrimarySpecialty({ specialty: 'CARDIOLOGY', specialties: [] }).specialties).toEqual([]);
});

describe('an education entry', () => {
  const catalog: EducationCatalog = {
    fields: [
      { code: 'MEDICINE', name: ['Médecine', 'Medicine'] },
      { code: 'PHARMACY', name: ['Pharmacie', 'Pharmacy'] },
    ],
    diplomas: [
      { code: 'DOCTOR', name: 'Docteur en médecine', fields: ['MEDICINE'] },
      { code: 'OTHER', name: 'Autre', fields: ['MEDICINE', 'PHARMACY'] },
    ],
    institutions: [
      {
        code: 'UNIKIN',
        name: 'Université de Kinshasa',
        acronym: 'UNIKIN',
        city: 'Kinshasa',
        status: 'OFFICIAL',
        units: [{ code: 'PHARM', name: 'Faculté des sciences pharmaceutiques', fields: ['PHARMACY'] }],
      },
    ],
  };
  const missing = (values: JsonMap) => Object.keys(problemsIn(educationQuestions(values, catalog), values));

  test('a faculty decides which fields can be chosen, and a field which diplomas', () => {
    const entry = {
      institution_code: 'UNIKIN',
      field_code: 'MEDICINE',
      diploma_code: 'DOCTOR',
      year: '2009',
    };
    expect(missing(entry)).toEqual([]);
    expect(missing({ ...entry, institution_code: undefined })).toEqual(['institution_code']);
    expect(missing({ ...entry, unit_code: 'PHARM' })).toEqual(['field_code']);
    expect(missing({ ...entry, field_code: 'PHARMACY' })).toEqual(['diploma_code']);
  });

  test('what is not in the lists is told in words, and only what was asked is kept', () => {
    const values = {
      country: 'CD',
      institution_code: 'UNIKIN',
      institution_other: 'IS',
      is_unlisted: true,
      field_code: 'MEDICINE',
      field_other: 'left over',
      diploma_code: 'OTHER',
      diploma_other: 'Agrégation',
      year: '2009',
      status: 'REJECTED',
    };
    expect(missing(values)).toEqual(['institution_other']);
    const entry = filledInEntry({ ...values, institution_other: 'Institut Saint-Luc' }, catalog);
    expect(JSON.parse(JSON.stringify(entry))).toEqual({
      country: 'CD',
      institution_other: 'Institut Saint-Luc',
      field_code: 'MEDICINE',
      diploma_code: 'OTHER',
      diploma_other: 'Agrégation',
      year: 2009,
    });
    expect(educationSummary(frenchText, entry, catalog)).toBe(
      'Agrégation · Médecine · Institut Saint-Luc · 2009',
    );
  });

  test('without the catalogue an entry is named as the backend names it', () => {
    const entry = { country: 'CD', field_code: 'X', diploma_code: 'Y', year: 2001, diploma: 'A1', unit: ' ' };
    expect(educationSummary(frenchText, entry, undefined)).toBe('A1 · 2001');
  });
});

test.each([
  ['2020-06-15', null, { years: 4, estimated: false }],
  ['2020-06-14', null, { years: 5, estimated: false }],
  [null, 2025, { years: 0, estimated: true }],
  ['not a day', null, null],
] as const)('who began on %s or in %s has an experience of %j', (day, year, experience) => {
  expect(experienceSince(day, year, new Date(2025, 5, 14))).toEqual(experience);
});
