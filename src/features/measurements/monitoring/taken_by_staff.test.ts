import { expect, test } from 'vitest';
import { areTakenByStaff } from './taken_by_staff';

const alert = (type: string, value: number, severity = 'URGENT') => ({
  severity,
  type,
  value,
  value_secondary: null,
  unit: null,
  raised_at: '2027-01-02T06:00:00Z',
});
const reading = (type: string, value: number, source: string) => ({
  type,
  value,
  secondaryValue: null,
  source,
});
const byNurse = reading('SPO2', 82, 'PROFESSIONAL_ENTRY');
const atHome = reading('BODY_TEMPERATURE', 40.5, 'MANUAL_ENTRY');

test.each([
  ['by a nurse', [alert('SPO2', 82)], [byNurse], true],
  ['by her mother', [alert('BODY_TEMPERATURE', 40.5)], [byNurse, atHome], false],
  ['one of two at home', [alert('SPO2', 82), alert('BODY_TEMPERATURE', 40.5)], [byNurse, atHome], false],
  ['a lesser one at home', [alert('SPO2', 82), alert('BODY_TEMPERATURE', 40.5, 'WARNING')], [byNurse], true],
  ['nobody knows yet', [alert('SPO2', 82)], [], false],
])('%s', (_case, alerts, readings, answer) => {
  expect(areTakenByStaff(alerts, readings)).toBe(answer);
});
