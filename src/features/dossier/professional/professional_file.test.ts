/*
 * Follows one saved application through professionalFileValues into the form and back through
 * professionalFileParams, with a few answers changed on the way.
 */
import { expect, test } from 'vitest';
import { professionalFileParams, professionalFileValues } from './professional_file';

test('a file goes back as it came but for what was changed; an emptied answer stays as it was told', () => {
  const application = {
    exists: true,
    status: null,
    rejection_reason: null,
    license_number: 'CNOM-1',
    licensing_body: null,
    specialty: 'PEDIATRICS',
    zone_code: null,
    languages: null,
    documents: null,
    details: {
      date_of_birth: '1980-02-03',
      schedule: '08:00',
      consultation_modes: ['IN_PERSON'],
      populations: ['Adultes', 'Enfants'],
      beds: 0,
    },
  };
  const values = professionalFileValues('DOCTOR', application);
  // The row holds no licensing body, so this one comes from the usual body of the profession.
  expect(values.licensing_body).toContain('CNOM');
  expect(values.populations).toBe('Adultes, Enfants');
  const changed = {
    ...values,
    populations: 'Adultes, ,Aînés',
    schedule: ' ',
    consultation_modes: [],
    license_number: ' CNOM-2 ',
  };
  // The blank schedule and the emptied modes come back as they were told, the zero for beds
  // survives, and the empty piece between the commas is dropped from the populations.
  expect(professionalFileParams('DOCTOR', changed, application)).toEqual({
    p_profession: 'DOCTOR',
    p_license_number: 'CNOM-2',
    p_licensing_body: values.licensing_body,
    p_specialty: 'PEDIATRICS',
    p_zone_code: null,
    p_languages: ['fr'],
    p_details: {
      date_of_birth: '1980-02-03',
      schedule: '08:00',
      consultation_modes: ['IN_PERSON'],
      populations: ['Adultes', 'Aînés'],
      beds: 0,
    },
  });
  // The role PHARMACIST files as OTHER, so the row's PEDIATRICS is not sent.
  expect(professionalFileParams('PHARMACIST', values, application)).toMatchObject({
    p_profession: 'OTHER',
    p_specialty: null,
  });
});
