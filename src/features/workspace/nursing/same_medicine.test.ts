import { expect, test } from 'vitest';
import type { DoseStatus, ScheduledDose } from '../../../../contract/workspace/nursing';
import { givenBeside, sameMedicine } from './same_medicine';

const known = [{ ingredient: 'Paracétamol', names: ['Paracétamol', 'Dolokin'] }];

const at = (hour: string, medication: string, status: DoseStatus = 'SCHEDULED', dose = '1 comprimé') =>
  ({
    dose_id: `${hour} ${medication} ${dose}`,
    medication,
    strength: '500 mg',
    dose,
    scheduled_at: `2027-01-02T${hour}:00Z`,
    status,
    recorded_by: null,
    skip_reason: null,
  }) satisfies ScheduledDose;

test.each([
  ['under another name', [at('01:30', 'Paracétamol', 'TAKEN'), at('07:30', 'Paracétamol')], '07:30'],
  ['given already', [at('01:30', 'Paracétamol', 'TAKEN')], '01:30'],
  ['not given', [at('07:30', 'Paracétamol', 'SKIPPED')], undefined],
  ['the next dose of the same treatment', [at('14:00', 'Dolokin')], undefined],
  ['the same treatment written twice', [{ ...at('08:00', 'Dolokin'), dose_id: 'twice' }], '08:00'],
  ['the same name with another dose', [at('07:00', 'Dolokin', 'SCHEDULED', '2 comprimés')], '07:00'],
  ['another medicine', [at('08:00', 'Amlodipine')], undefined],
] as const)('%s', (_case, others, hour) => {
  const dose = at('08:00', 'Dolokin');
  expect(sameMedicine(dose, [dose, ...others], known)?.scheduled_at.slice(11, 16)).toBe(hour);
});

test('a dose beside one that was given late, or just before its turn, may be one too many', () => {
  const [first, late, next] = [
    at('00:00', 'Dolokin'),
    at('06:00', 'Dolokin', 'TAKEN_LATE'),
    at('12:00', 'Dolokin'),
  ];
  const doses = [first, late, at('08:00', 'Amlodipine', 'TAKEN'), next];
  expect([first, late, next].map((dose) => givenBeside(dose, doses))).toEqual([late, undefined, late]);
});
