/*
 * Checks how a refused career is put into words, and what careerParams sends or leaves out for a
 * nurse and for a doctor.
 */
import { expect, test } from 'vitest';
import { careerParams, professionalProfileErrorMessage } from './professional_profile';

const refused = (message: string) => professionalProfileErrorMessage({ message, code: 'P0001' });

test('a refused career is explained by the first code of the table, and anything else like other failures', () => {
  // The message names the specialty first, yet the facility's sentence wins because its code
  // stands earlier in the table.
  expect(refused('SPECIALTY_REQUIRED, AFFILIATION_REQUIRED')).toContain('Enter at least one facility.');
  expect(refused('FORBIDDEN')).toContain('You are not allowed to perform this action.');
});

test('what was taken away is sent as nothing, and a verified diploma not at all', () => {
  const values = {
    practice_start_date: '',
    workplaces: [{ name: 'Dispensaire', is_primary: true }],
    specialties: [{ is_primary: true }],
    education: [
      { id: 'a', status: 'VERIFIED' },
      { id: 'b', status: 'REJECTED' },
    ],
  };
  const sent = careerParams('NURSE', values);
  expect(sent).toMatchObject({ practice_start_date: null, practice_start_year: null });
  // The workplace has only a typed name, so it is sent as other_name.
  expect(sent.affiliations).toEqual([{ other_name: 'Dispensaire', is_primary: true }]);
  expect(sent.education).toEqual([{ id: 'b', status: 'REJECTED' }]);
  expect(sent).not.toHaveProperty('specialties');
  // The one specialty entry names no specialty, so a doctor sends an empty list, while a nurse
  // sends no such key.
  expect(careerParams('DOCTOR', values).specialties).toEqual([]);
});
