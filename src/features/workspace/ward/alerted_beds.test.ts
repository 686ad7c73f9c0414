import { expect, test } from 'vitest';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { alertedBeds } from './alerted_beds';
import type { WardInpatient } from './ward_board';

const alert = (patient: string, why: string) => ({ patient_id: patient, patient, why }) as ClinicalAlertRow;

test('each bed has its own alert, and that of the newborn who lies there', () => {
  const beds = alertedBeds(
    ['Albertine', 'Grâce', 'Irène'].map((label) => ({ patientId: label, label }) as WardInpatient),
    [
      alert('Nouveau-né 2 de Irène', 'Température'),
      alert('Grâce', 'Tension'),
      alert('Irène', 'Pouls'),
      alert('somebody at home', 'Fièvre'),
    ],
  );
  expect(
    beds.map(({ inpatient, ...found }) => [inpatient.label, found.alert?.why, found.ofNewborn?.why]),
  ).toEqual([
    ['Albertine', undefined, undefined],
    ['Grâce', 'Tension', undefined],
    ['Irène', 'Pouls', 'Température'],
  ]);
});
