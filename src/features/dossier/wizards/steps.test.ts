import { expect, test } from 'vitest';
import type { JsonMap } from '../../../core/backend/json_map';
import { problemsIn } from '../../../core/form/form_problems';
import type { WizardStep } from '../../../core/form/form_wizard';
import { organisationSteps } from './organisation_steps';
import { normaliseOrganisationForm } from './organisation_types';
import { professionalSteps } from './professional_steps';

const missing = (steps: WizardStep[], step: number, form: JsonMap) =>
  Object.keys(problemsIn(steps[step]?.items ?? [], form));

const photo = { path: 'photo.jpg' };

test.each<[kind: string, step: number, form: JsonMap, missing: string[]]>([
  ['DOCTOR', 1, { specialties: [{ code: 'CARDIOLOGY' }] }, ['specialties', 'education', 'license_number']],
  ['NURSE', 1, {}, ['diploma_level', 'education', 'license_number']],
  ['MIDWIFE', 1, {}, ['education']],
  ['PARAMEDIC', 1, {}, []],
  ['PARAMEDIC', 2, {}, ['zone_code', 'workplaces', 'dispatch_phone']],
  [
    'MIDWIFE',
    2,
    { zone_code: 'CD-SK-BUK', workplaces: [{}], practice_start_date: '2093-01-01' },
    ['practice_start_date'],
  ],
  // A day that was only begun is sent neither as it is nor as none.
  [
    'MIDWIFE',
    2,
    { zone_code: 'CD-SK-BUK', workplaces: [{}], practice_start_date: '2011--7' },
    ['practice_start_date'],
  ],
  [
    'DOCTOR',
    3,
    { specialty: 'CARDIOLOGY', id_number: 'OP12', id_front: 'a', docs: { DOCTOR_MEDICAL_DIPLOMA: photo } },
    ['docs.DOCTOR_CNOM_REGISTRATION.path', 'docs.DOCTOR_SPECIALIST_TITLE.path'],
  ],
])('a %s who stands at step %i still has to answer', (kind, step, form, expected) => {
  expect(missing(professionalSteps(kind, null), step, { kind, ...form })).toEqual(expected);
});

test.each<[kind: string, step: number, form: JsonMap, missing: string[]]>([
  ['HOSPITAL', 0, { legal_name: 'Elikya' }, ['facility_type', 'ownership']],
  ['PHARMACY', 0, { legal_name: 'A', ownership: 'PUBLIC' }, ['legal_name']],
  [
    'LABORATORY',
    1,
    {},
    ['authorization_number', 'authorization_authority', 'lab_type', 'responsible_biologist'],
  ],
  [
    'LABORATORY',
    1,
    { org_type: 'IMAGING_CENTER' },
    ['authorization_number', 'authorization_authority', 'responsible_biologist'],
  ],
  ['AMBULANCE', 3, {}, ['dispatch_phone']],
  ['INSURANCE', 3, { org_type: 'MUTUAL' }, ['claims_contact']],
  [
    'HOSPITAL',
    4,
    { manager: { last_name: 'KAVIRA', first_name: 'Aimée' }, contact1: { last_name: ' ' } },
    ['manager.phone', 'medical_director.last_name', 'medical_director.first_name'],
  ],
  [
    'PHARMACY',
    4,
    { contact2: { phone: '+243812345678', first_name: 'Rachel' } },
    ['manager.last_name', 'manager.first_name', 'manager.phone', 'contact2.last_name'],
  ],
])('a %s that stands at step %i still has to answer', (kind, step, form, expected) => {
  const entered = normaliseOrganisationForm(kind, form);
  expect(missing(organisationSteps(kind, null), step, entered)).toEqual(expected);
});

test.each<[signatory: string, problems: string[]]>([
  ['mwamba  aimee', []],
  ['Aimée Mwamba', ['signatory_name']],
])('signed by %o', (signatory_name, expected) => {
  const form = {
    manager: { last_name: 'MWAMBA', first_name: 'Aimée' },
    signatory_name,
    signatory_function: 'Gérant',
    signature_certified: true,
    terms_accepted: true,
  };
  expect(missing(organisationSteps('HOSPITAL', null), 6, form)).toEqual(expected);
});

test('the type of an organisation fits its account and what kind of facility it is', () => {
  const typeOf = (kind: string, form: JsonMap) => normaliseOrganisationForm(kind, form).org_type;
  expect(typeOf('AMBULANCE', {})).toBe('AMBULANCE_SERVICE');
  expect(typeOf('LABORATORY', { org_type: 'IMAGING_CENTER' })).toBe('IMAGING_CENTER');
  expect(typeOf('PHARMACY', { org_type: 'HOSPITAL' })).toBe('PHARMACY');
  expect(typeOf('HOSPITAL', { category: 'MATERNITY' })).toBe('CLINIC');
  expect(typeOf('HOSPITAL', { facility_type: 'CLINIC', org_type: 'CLINIC', category: 'HOSPITAL' })).toBe(
    'CLINIC',
  );
});
