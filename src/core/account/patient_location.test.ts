import { expect, test } from 'vitest';
import { linkedName, locationAbout, patientLocation, prescribeLocation } from './patient_location';

test('no address tells a name, which still reaches its page; an old link keeps its own', () => {
  const old = new URLSearchParams('label=Paul');
  const addresses = [
    patientLocation('a-1', 'Grâce'),
    prescribeLocation('a-1', 'Grâce'),
    locationAbout('/records/timeline', 'a-1', 'Grâce'),
  ];
  expect(addresses).toEqual([
    '/pro/patients/a-1',
    '/pro/patients/a-1/prescribe',
    '/records/timeline?patient=a-1&acting',
  ]);
  expect(linkedName(new URLSearchParams(), 'a-1')).toBe('Grâce');
  expect(linkedName(old, 'b-2')).toBe('Paul');
});
