import { expect, test } from 'vitest';
import { patientTiles } from './patient_tiles';
import { managerTiles, professionalToolTiles, wardTiles } from './professional_tool_tiles';
import { serviceTiles } from './service_tiles';
import type { ToolTile } from './tool_grid';

const named = (tiles: ToolTile[], name: string) => tiles.find(({ label }) => label[1] === name);
const names = (tiles: ToolTile[]) => tiles.map(({ label }) => label[1]);

test.each([
  ['DOCTOR', 13, ['My balance', 'My patients', 'Teleconsultation', 'Connect']],
  ['NURSE', 12, ['My balance', 'My patients', 'Care tasks', 'Connect']],
  ['MIDWIFE', 12, ['My balance', 'Women followed', 'Schedule', 'Connect']],
  ['HOSPITAL', 7, ['My balance', 'Facility management', 'Connect', 'Reports & statistics']],
  ['AMBULANCE', 4, ['My balance', 'Transport', 'Connect', 'Reports & statistics']],
  ['PARAMEDIC', 6, ['My balance', 'Interventions', 'Transport', 'Connect']],
  ['INSURANCE', 4, ['My balance', 'Insurer space', 'Health coverage', 'Connect']],
])('%s works with %i tools', (kind, count, first) => {
  const tiles = professionalToolTiles(kind, true, 'org');
  expect(tiles).toHaveLength(count);
  expect(names(tiles).slice(0, 4)).toEqual(first);
});

test('a kind that is new to this version gets what everybody can use', () => {
  expect(names(professionalToolTiles('VET', false, null))).toEqual([
    'My balance',
    'Connect',
    'Teleconsultation',
  ]);
  expect(names(professionalToolTiles('VET', true, null))).toContain('Pro space');
});

test("an organisation's work opens on its own page, or in the professional space without one", () => {
  const opens = (kind: string, name: string, id: string | null) =>
    named(professionalToolTiles(kind, true, id), name)?.opens;
  expect(opens('PHARMACY', 'Prescriptions', 'a/b')).toBe('/pro/pharmacy/a%2Fb');
  expect(opens('LABORATORY', 'Lab requests', 'o1')).toBe('/pro/lab/o1');
  expect(opens('PHARMACY', 'Prescriptions', null)).toBe('/pro');
});

test('whoever works on a ward finds it at home, and whoever runs a hospital its console', () => {
  const tiles = (...departments: [departmentId: string, name: string, orgName: string][]) =>
    wardTiles(
      'DOCTOR',
      departments.map(([departmentId, name, orgName]) => ({ departmentId, name, orgName })),
    ).map(({ label, opens }) => [label[1], opens]);
  expect(tiles(['a', 'Maternité', 'Elikya'])).toEqual([['My department', '/pro/department/a']]);
  expect(
    tiles(['a', 'Urgences', 'Elikya'], ['b', 'Urgences', 'Mwinda'], ['c', 'Maternité', 'Elikya']),
  ).toEqual([
    ['Elikya', '/pro/department/a'],
    ['Mwinda', '/pro/department/b'],
    ['Maternité', '/pro/department/c'],
  ]);
  expect(managerTiles('NURSE').map(({ opens }) => opens)).toEqual(['/coverage', '/facility']);
});

test('patients find what concerns them', () => {
  expect(patientTiles('MALE', false)).toHaveLength(15);
  expect(patientTiles(null, false)).toHaveLength(15);
  const woman = names(patientTiles('FEMALE', true));
  expect(woman.slice(11, 14)).toEqual(['Oncology', 'Maternity', 'My cycle']);
  expect(woman.slice(-2)).toEqual(['Pro space', 'My balance']);
});

test('without a patient record the own health begins with the profile', () => {
  expect(named(serviceTiles(false), 'My health space')?.opens).toBe('/onboarding/profile');
  expect(named(serviceTiles(false), 'My medical record')?.opens).toBe('/onboarding/profile');
  expect(named(serviceTiles(true), 'My medical record')?.opens).toBe('/records');
});
