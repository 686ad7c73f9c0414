import { expect, test } from 'vitest';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { alertedFirst, parseInpatient } from './ward_board';

const inpatient = (name: string) =>
  parseInpatient({ admission_id: name, patient_id: name, label: name, admitted_at: '', reason: '' });

const alert = (patient_id: string, why: string) => ({ patient_id, why }) as ClinicalAlertRow;

test('whoever has an alert lies first on the board, in the order of the alert centre, with the gravest one', () => {
  const rows = alertedFirst(['Albertine', 'Hubert', 'Irène', 'Octave'].map(inpatient), [
    alert('Irène', 'Troponine'),
    alert('somebody at home', 'Pouls'),
    alert('Hubert', 'Fièvre'),
    alert('Irène', 'Pouls'),
  ]);
  expect(rows.map(({ inpatient: { label }, alert: shown }) => [label, shown?.why])).toEqual([
    ['Irène', 'Troponine'],
    ['Hubert', 'Fièvre'],
    ['Albertine', undefined],
    ['Octave', undefined],
  ]);
});
