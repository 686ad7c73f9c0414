import { expect, test } from 'vitest';
import { changedWeight, personalInfoParams, personalValues } from './personal_information';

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
  nationality_code: null,
};

test('what nobody has touched goes back as it came', () => {
  const shown = personalValues({ profile, patient, pendingName: null, weight: 69.08 });
  expect(personalInfoParams(shown)).toEqual({
    p_phone: '+243810000000',
    p_nationality_code: null,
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
  expect(changedWeight(shown, shown)).toBeNull();
});

test.each([
  ['69,1', '69,1', null],
  ['69,1', '69.2', 69.2],
  ['', '70', 70],
  ['69,1', '', null],
])('a weight shown as "%s" and now "%s" records %s', (shown, typed, recorded) => {
  expect(changedWeight({ weight: typed }, { weight: shown })).toBe(recorded);
});
