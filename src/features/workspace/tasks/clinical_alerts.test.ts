import { expect, test } from 'vitest';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { alertedFirst } from './clinical_alerts';

const alert = (patient_id: string, why: string) => ({ patient_id, why }) as ClinicalAlertRow;

test('whoever has an alert stands first, in the order of the alert centre, with the gravest one', () => {
  const rows = alertedFirst(
    ['Albertine', 'Hubert', 'Irène', 'Octave'].map((patientId) => ({ patientId })),
    [
      alert('Irène', 'Troponine'),
      alert('somebody at home', 'Pouls'),
      alert('Hubert', 'Fièvre'),
      alert('Irène', 'Pouls'),
    ],
  );
  expect(rows.map(({ patient, alert: shown }) => [patient.patientId, shown?.why])).toEqual([
    ['Irène', 'Troponine'],
    ['Hubert', 'Fièvre'],
    ['Albertine', undefined],
    ['Octave', undefined],
  ]);
});
