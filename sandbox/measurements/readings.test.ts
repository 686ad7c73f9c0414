import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MeasurementItem } from '../../contract/measurements/readings';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';
import { monitoredPatientId as joseph } from './monitored_patient';

let sandbox: Sandbox;
let nurse: Awaited<ReturnType<typeof signedInDevice>>;
beforeAll(async () => {
  sandbox = await startSandbox();
  nurse = await signedInDevice(sandbox, 'nurse');
});
afterAll(() => sandbox.close());

type Typed = Pick<MeasurementItem, 'type' | 'value' | 'unit'> & Partial<MeasurementItem>;

const item = (typed: Typed): MeasurementItem => ({
  client_id: crypto.randomUUID(),
  measured_at: new Date().toISOString(),
  quality: 'GOOD',
  ...typed,
});

const glucose = { type: 'BLOOD_GLUCOSE' };
const pressure = { type: 'BLOOD_PRESSURE', unit: 'mmHg' };
const pain = { type: 'PAIN_SCORE', unit: '/10' };

test.each([
  [{ ...glucose, value: 110, unit: 'mmol/L' }, 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
  [{ ...glucose, value: 110, unit: 'mg/dL' }, null],
  [{ ...glucose, value: 5.5, unit: 'mg/dL' }, 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
  [{ ...glucose, value: 5.5, unit: '%' }, 'UNIT_NOT_ALLOWED_FOR_TYPE'],
  [{ ...pressure, value: 120, value_secondary: null }, null],
  [{ ...pressure, value: 80, value_secondary: 120 }, 'SECONDARY_VALUE_INVALID'],
  [{ ...pain, value: 7.5 }, 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
  [{ ...pain, value: 0 }, null],
])('%j is refused because of %s', async (typed, reason) => {
  const [verdict] = await nurse.call('record_measurements', { p_patient: joseph, p_items: [item(typed)] });
  expect(verdict).toMatchObject({ status: reason ? 'REJECTED' : 'RECORDED', reason });
});
