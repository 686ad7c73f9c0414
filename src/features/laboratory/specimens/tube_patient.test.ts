import { expect, test } from 'vitest';
import { namedTube, readTube } from './tube_patient';

test('a tube that names nobody is that of the patient whose request is open, and no other changes hands', () => {
  const patient = { patient_name: 'MBAYO Merveille', patient_birth_year: 1991 };
  const ofOther = { type: 'Sang — Patient : MWAMBA Merveille (1988)' };
  expect(
    [{ type: 'Urine' }, { type: null }, ofOther].map((tube) => readTube(namedTube(tube, patient))),
  ).toEqual([
    { kind: 'Urine', patient: 'MBAYO Merveille (1991)' },
    { kind: '', patient: 'MBAYO Merveille (1991)' },
    { kind: 'Sang', patient: 'MWAMBA Merveille (1988)' },
  ]);
});
