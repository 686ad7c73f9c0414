import { expect, test } from 'vitest';
import { readAnswers } from '../../core/form/answers';
import { isNewWeight, knownAnswers, personalInfoParams } from './personal_information';
import { personalQuestions } from './personal_questions';

const patient = {
  id: 'p',
  zone_code: 'CD-KC-DIB-Q4',
  address_detail: null,
  address_line: 'Village de Tshikula',
  emergency_contact_name: 'Ilunga',
  emergency_contact_relation: 'NEIGHBOUR',
  emergency_contact_phone: '+243990000021',
  emergency_contact_address: null,
  height_cm: 172.5,
  blood_group: 'O+',
  blood_group_verified_at: null,
};
const profile = {
  last_name: 'NSIMBA',
  middle_name: null,
  first_name: 'Grâce',
  phone: '+243810000000',
  nationality_code: 'JP',
};

test('what nobody has touched goes back as it came', () => {
  const known = knownAnswers({ profile, patient, pendingName: null, decidedName: null, weight: 69.08 });
  const answers = readAnswers(personalQuestions(true, false), { ...known });
  expect(answers.weight).toBe(known.weight);
  expect(personalInfoParams(answers, known)).toEqual({
    p_phone: '+243810000000',
    p_nationality_code: 'JP',
    p_zone_code: 'CD-KC-DIB-Q4',
    p_address_detail: '',
    p_address_line: 'Village de Tshikula',
    p_emergency_name: 'Ilunga',
    p_emergency_relation: 'OTHER',
    p_emergency_phone: '+243990000021',
    p_emergency_address: '',
    p_height_cm: 172.5,
    p_blood_group: 'O+',
  });
});

test.each([
  [69.1, 69.1, 69.05, false],
  [69.2, 69.1, 69.08, true],
  [69.1, 69.2, 69.15, true],
  [69.1, 69, 69.06, false],
  [69, null, null, true],
])('%d kg, where %o stood for %o, is a new reading: %o', (weight, shown, newest, isNew) => {
  expect(isNewWeight(weight, shown, newest)).toBe(isNew);
});
