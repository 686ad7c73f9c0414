import { openAccount, seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { letIntoRecord } from '../permissions/care_relations';
import type { MeasurementAlert, MissedReading } from './tables';

export const monitoredPatientId = seedId('patient Joseph');

/** A man whose blood pressure is watched from afar, by his doctor and a nurse, and who forgets to take it. */
export function seedMonitoredPatient(world: World): void {
  const { tables, clock } = world;
  const patientId = monitoredPatientId;
  const names: [string, string, string] = ['Mbala', 'Luzolo', 'Joseph'];
  const fullName = names.join(' ');
  const userId = seedId('user patient Joseph');
  openAccount(
    world,
    { email: 'joseph@tuvela.test', kind: 'PATIENT', names, fullName },
    userId,
    '+243820000041',
  );
  tables.patients.insert({
    id: patientId,
    userId,
    recordNumber: 'TVL-10482390',
    fullName,
    sex: 'MALE',
    dateOfBirth: clock.today({ years: -67, days: -40 }),
    zoneCode: 'CD-KN-LIM',
    addressLine: '9e rue, n° 31',
    addressDetail: null,
    emergencyContact: null,
    heightCm: 171,
    bloodGroup: null,
    bloodGroupVerifiedAt: null,
    createdAt: clock.now({ days: -240 }),
  });
  for (const [kind, role] of [
    ['DOCTOR', 'GENERAL_DOCTOR'],
    ['NURSE', 'NURSE'],
  ] as const) {
    letIntoRecord(world, { patientId, userId: seedUserId(kind), role, since: clock.now({ days: -60 }) });
  }

  const pressures = [
    [152, 94],
    [158, 97],
    [155, 96],
    [163, 99],
    [168, 101],
    [184, 112],
  ] as const;
  const reading = (
    type: string,
    unit: string,
    value: number,
    secondaryValue: number | null,
    daysAgo: number,
  ) =>
    tables.measurements.insert({
      id: seedId(`measurement Joseph ${type} ${daysAgo}`),
      patientId,
      type,
      value,
      secondaryValue,
      unit,
      measuredAt: clock.now({ days: -daysAgo, hours: -2 }),
      source: 'VALIDATED_MEDICAL_DEVICE',
      status: 'ACTIVE',
      quality: 'GOOD',
      context: null,
      recordedBy: userId,
    });
  for (const [index, [high, low]] of pressures.entries()) {
    const daysAgo = (pressures.length - 1 - index) * 3;
    reading('BLOOD_PRESSURE', 'mmHg', high, low, daysAgo);
    reading('HEART_RATE', 'bpm', 78 + index * 5, null, daysAgo);
  }

  const alert = (
    name: string,
    raised: Pick<MeasurementAlert, 'type' | 'severity' | 'value' | 'unit' | 'highThreshold'>,
    hoursAgo: number,
  ) =>
    tables.measurementAlerts.insert({
      id: seedId(`measurement alert ${name}`),
      patientId,
      lowThreshold: null,
      raisedAt: clock.now({ hours: -hoursAgo }),
      acknowledgedByUserId: null,
      note: null,
      resolvedAt: null,
      ...raised,
    });
  alert(
    'Joseph pulse',
    { type: 'HEART_RATE', severity: 'WARNING', value: 103, unit: 'bpm', highThreshold: 100 },
    1.9,
  );
  alert(
    'Joseph pressure',
    { type: 'BLOOD_PRESSURE', severity: 'URGENT', value: 184, unit: 'mmHg', highThreshold: 160 },
    2,
  );

  const missed = (daysAgo: number, status: MissedReading['status'], reminders: MissedReading['reminders']) =>
    tables.missedReadings.insert({
      id: seedId(`missed reading Joseph ${daysAgo}`),
      patientId,
      type: 'BLOOD_PRESSURE',
      status,
      dueAt: clock.now({ days: -daysAgo, hours: -4 }),
      reminders,
    });
  missed(8, 'COMPLETED', [['DELIVERED']]);
  missed(5, 'ESCALATED', [['DELIVERED'], ['FAILED', 'DELIVERED'], ['FAILED', 'FAILED']]);
  missed(1, 'OPEN', [['DELIVERED']]);
}
