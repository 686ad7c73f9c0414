import { expect, test } from 'vitest';
import type { MeasurementRow } from '../readings/measurements';
import { hasPassed, ownDangers, standingAlerts } from './open_danger';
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

const at = (hour: number, value: number, more: object = {}) => ({
  type: 'SPO2',
  eye: null as string | null,
  status: 'ACTIVE',
  source: 'MANUAL_ENTRY',
  measuredAt: new Date(Date.UTC(2027, 0, 2, hour)),
  value,
  ...more,
});
const danger = at(6, 82);

test.each([
  ['nothing was measured since', [danger], false],
  ['a later one is good', [danger, at(7, 97)], true],
  ['it has come back', [danger, at(7, 97), at(8, 85)], false],
  ['the good one was before', [at(5, 97), danger], false],
  ['the good one is of another kind', [danger, at(7, 97, { type: 'HEART_RATE' })], false],
  ['the good one was a mistake', [danger, at(7, 97, { status: 'ENTERED_IN_ERROR' })], false],
  ['a watch says so', [danger, at(7, 97, { source: 'IMPORTED' })], false],
  ['the other eye is good', [at(6, 82, { eye: 'LEFT' }), at(7, 97, { eye: 'RIGHT' })], false],
])('whether a danger has passed: %s', (_case, readings, answer) => {
  expect(hasPassed(alert('SPO2', 82), readings, ({ value }) => value < 90)).toBe(answer);
});

test.each([
  ['a tablet has brought the fever of somebody in chemotherapy down', ['cancerTreatment'] as const, 2, true],
  ['it has stayed down for longer than any tablet works', ['cancerTreatment'] as const, 30, false],
  ['nothing weakens her', [], 2, false],
])('whether she is still sent for help: %s', (_case, situations, hoursAgo, stands) => {
  const since = (hours: number) => new Date(Date.now() - hours * 3_600_000);
  const fever = { ...alert('BODY_TEMPERATURE', 39.6), unit: '°C', raised_at: since(hoursAgo).toISOString() };
  const later = at(0, 36.9, { type: 'BODY_TEMPERATURE', unit: '°C', measuredAt: since(hoursAgo - 1) });
  const patients = [{ bornOn: '1980-01-01', situations }];
  expect(standingAlerts([fever], [later as unknown as MeasurementRow], patients)).toHaveLength(
    stands ? 1 : 0,
  );
});

test('what only her phone takes for a danger stands until a better reading, or for a day', () => {
  const pressure = (hoursAgo: number, value: number) =>
    ({
      ...at(0, value, { type: 'BLOOD_PRESSURE', unit: 'mmHg', secondaryValue: 88 }),
      measuredAt: new Date(Date.now() - hoursAgo * 3_600_000),
    }) as unknown as MeasurementRow;
  const found = (isPregnant: boolean, ...readings: MeasurementRow[]) =>
    ownDangers(readings, [{ bornOn: '1995-01-01', situations: isPregnant ? ['pregnancy'] : [] }]).length;
  expect(found(true, pressure(2, 166))).toBe(1);
  expect(found(false, pressure(2, 166))).toBe(0);
  expect(found(true, pressure(2, 166), pressure(1, 128))).toBe(0);
  expect(found(true, pressure(25, 166))).toBe(0);
});
