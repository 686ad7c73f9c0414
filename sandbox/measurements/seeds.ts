/*
 * Writes sample measurement histories for a few patients into the world's measurements table. Each
 * call of the inner helper adds one series of a single type, dated backwards from the world's
 * clock, so the spacing holds whatever day the sandbox runs.
 */
import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { Measurement } from './tables';

type Value = number | [value: number, secondary: number];

/** What people have measured over the last weeks, the oldest first. */
export function seedMeasurements({ tables, clock }: World): void {
  const readings = (
    patient: string,
    type: string,
    unit: string,
    /** How far apart the readings are; the newest is some hours old. */
    everyDays: number,
    values: Value[],
    more: Partial<Pick<Measurement, 'source' | 'status' | 'recordedBy' | 'deviceId'>> = {},
  ) => {
    for (const [index, entry] of values.entries()) {
      // A bare number and a pair are both flattened: 84 gives 84 and null, [148, 95] gives 148 and
      // 95.
      const [value, secondaryValue = null] = [entry].flat();
      // The last value has age 0; of 11 pressures taken every 3 days, the first is 10 * 3 = 30
      // days old.
      const age = (values.length - 1 - index) * everyDays;
      // Fields above the spread are defaults that `more` may replace, those below it are fixed.
      // The status is part of the id, or the mistaken weight would share index 0, and so its id,
      // with the first real one.
      tables.measurements.insert({
        source: 'MANUAL_ENTRY',
        status: 'ACTIVE',
        recordedBy: seedUserId('PATIENT'),
        ...more,
        id: seedId(`measurement ${patient} ${type} ${more.status ?? ''} ${index}`),
        patientId: seedId(`patient ${patient}`),
        type,
        value: value ?? 0,
        secondaryValue,
        unit,
        measuredAt: clock.now({ days: -age, hours: -3 }),
        quality: 'UNKNOWN',
        context: null,
        evaluation: null,
      });
    }
  };

  const pressures: Value[] = [
    [148, 95],
    [151, 96],
    [146, 92],
    [142, 91],
    [144, 90],
    [139, 88],
    [136, 87],
    [138, 86],
    [133, 84],
    [131, 85],
    [128, 82],
  ];
  readings('PATIENT', 'BLOOD_PRESSURE', 'mmHg', 3, pressures, {
    source: 'VALIDATED_MEDICAL_DEVICE',
    deviceId: seedId('device blood pressure'),
  });
  readings('PATIENT', 'HEART_RATE', 'bpm', 3, [84, 88, 81, 79, 83, 76, 78, 74, 75, 72]);
  readings('PATIENT', 'BODY_TEMPERATURE', '°C', 1, [38.4, 38.1, 37.3, 36.8]);
  readings('PATIENT', 'BODY_WEIGHT', 'kg', 7, [71.4, 71, 70.2, 69.9, 69.1]);
  // A finger slipped: 7 kg instead of 70.
  readings('PATIENT', 'BODY_WEIGHT', 'kg', 1, [7], { status: 'ENTERED_IN_ERROR' });

  const byDoctor = { source: 'PROFESSIONAL_ENTRY', recordedBy: seedUserId('DOCTOR') } as const;
  readings('Daniella', 'BODY_WEIGHT', 'kg', 30, [6.9, 7.4, 7.8], byDoctor);
  readings('NURSE', 'BLOOD_PRESSURE', 'mmHg', 1, [[126, 81]], { recordedBy: seedUserId('NURSE') });
}
