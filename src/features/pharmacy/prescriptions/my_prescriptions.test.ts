import { expect, test, vi } from 'vitest';
import {
  isValid,
  joinPrescriptionEntries,
  linesOf,
  type MyPrescriptionEntry,
  prescriptionStage,
  progressOf,
} from './my_prescriptions';

vi.mock('../../../core/backend/backend', () => ({}));

const line = (id: string, line_no: number) => ({
  id,
  line_no,
  medication_name: `Medicine ${id}`,
  strength: null,
  form: null,
  dose_text: null,
  frequency_text: '',
  duration_days: null,
});
const version = {
  id: 'v',
  prescription_id: 'p',
  valid_until: '2027-01-31',
  signed_at: null,
  qr_token: 'ABCD',
  prescription_items: [line('c', 10), line('a', 1), line('b', 2)],
};
const entry = (
  status: string,
  tracking: Partial<NonNullable<MyPrescriptionEntry['tracking']>> | null = null,
  valid_until = version.valid_until,
): MyPrescriptionEntry => ({
  status,
  patientId: null,
  version: { ...version, valid_until },
  tracking: tracking && {
    prescription_id: 'p',
    stage: null,
    items_total: null,
    items_bought: null,
    prescriber_name: null,
    items: null,
    ...tracking,
  },
  allergies: [],
});

test.each([
  ['SIGNED', '2027-01-31', '2027-01-31T23:59:59', true],
  ['SIGNED', '2027-01-31', '2027-02-01T00:00:00', false],
  ['PARTIALLY_DISPENSED', '2027-01-31T08:00:00', '2027-01-31T20:00:00', true],
  ['SIGNED', 'soon', '2027-01-31T12:00:00', false],
  ['REVOKED', '2027-01-31', '2027-01-01T12:00:00', false],
])('%s until %s is seen at %s', (status, validUntil, now, expected) => {
  expect(isValid(entry(status, null, validUntil), new Date(now))).toBe(expected);
});

test('the backend says how far she is; without its word the status does', () => {
  const stages = [entry('SIGNED', { stage: 'completed' }), entry('SIGNED', {}), entry('DISPENSED')];
  expect(stages.map(prescriptionStage)).toEqual(['completed', 'to_buy', 'dispensed']);
});

test('what was bought is counted, and medicines stand in the order of the prescription', () => {
  const items = [
    { item_id: 'c', bought: false, treatment: null },
    { item_id: 'b', bought: true, treatment: null },
    { item_id: 'a', bought: false, treatment: null },
  ];
  const bought = entry('PARTIALLY_DISPENSED', { items_total: 3, items_bought: 2, items });
  expect(linesOf(bought).map(({ id }) => id)).toEqual(['a', 'b', 'c']);
  expect(progressOf(bought)).toEqual({
    total: 3,
    bought: 2,
    percent: 67,
    stillToBuy: ['Medicine a', 'Medicine c'],
  });
  expect(progressOf(entry('SIGNED'))).toMatchObject({ total: 3, percent: 0, stillToBuy: [] });
  expect(progressOf(entry('SIGNED', { items_total: 0 })).percent).toBe(0);
});

test('each signed version is an entry of its own, and an older copy may lack a list', () => {
  const row = (id: string) => ({ id, patient_id: 'x', status: 'SIGNED' as const, created_at: '' });
  const rx = [row('q'), row('p')];
  const versions = [version, { ...version, id: 'w' }];
  const joined = joinPrescriptionEntries({ rx, versions, tracking: null });
  expect(joined.map((each) => each.version.id)).toEqual(['v', 'w']);
  expect(joinPrescriptionEntries({ rx, versions: null, tracking: null })).toEqual([]);
});
