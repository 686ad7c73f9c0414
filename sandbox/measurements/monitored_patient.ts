/*
 * Seeds a patient with an account, two professionals in his record, a monitoring plan and two
 * weeks of readings. Blood pressure rises from one reading to the next and comes too seldom for
 * the plan, so there is something to judge, to remind of and to escalate.
 */
import { unitOf } from '../../contract/measurements/measurement_types';
import { openAccount, seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { letIntoRecord } from '../permissions/care_relations';
import { judgeReading } from './alerts';

export const monitoredPatientId = seedId('patient Joseph');

/** A man whose blood pressure is watched from afar, by his doctor and a nurse, and who forgets to take it. */
export function seedMonitoredPatient(world: World): void {
  const { tables, clock } = world;
  const patientId = monitoredPatientId;
  const names: [string, string, string] = ['Mbala', 'Luzolo', 'Joseph'];
  const fullName = names.join(' ');
  const userId = seedId('user patient Joseph');
  // The account and the patient row share this user id, which also stands as the one who recorded
  // the readings.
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

  // Four pressures a week are asked for, but one every 72 hours gives three at most, so each week
  // that is followed up counts as missed, and two in a row are escalated to the author alone. The
  // extra 12 hours put the end of the fourth week half a day back, past the tolerance of an hour.
  // The heart rate has neither hours nor a week, so nobody waits for it.
  tables.monitoringPlans.insert({
    id: seedId('plan Joseph'),
    patientId,
    authorUserId: seedUserId('DOCTOR'),
    program: 'HYPERTENSION',
    title: 'Tension à surveiller',
    instructions: 'Assis, au repos depuis cinq minutes, le bras posé sur la table.',
    items: [
      { type: 'BLOOD_PRESSURE', per_week: 4 },
      { type: 'HEART_RATE', per_day: 1 },
    ],
    createdAt: clock.now({ days: -28, hours: -12 }),
    reminders: {
      toleranceMinutes: 60,
      most: 3,
      intervalMinutes: 720,
      toPatient: true,
      toRepresentatives: true,
      toCareTeam: false,
      escalateAfter: 2,
    },
  });
  const measured = (type: 'BLOOD_PRESSURE' | 'HEART_RATE', numbers: number[], hoursAgo: number) => {
    // A single number, as for the heart rate, leaves the second value null.
    const [value = 0, secondaryValue = null] = numbers;
    // The id is made of type and hours, so two readings of one type need different hours.
    const reading = tables.measurements.insert({
      id: seedId(`measurement Joseph ${type} ${hoursAgo}`),
      patientId,
      type,
      value,
      secondaryValue,
      unit: unitOf(type),
      measuredAt: clock.now({ hours: -hoursAgo }),
      source: 'VALIDATED_MEDICAL_DEVICE',
      status: 'ACTIVE',
      quality: 'GOOD',
      context: null,
      recordedBy: userId,
      evaluation: null,
    });
    // Each reading is judged as soon as it is stored, before the next one exists.
    judgeReading(world, reading);
  };
  const pressures = [
    [152, 94],
    [158, 97],
    [155, 96],
    [163, 99],
    [168, 101],
    [184, 112],
  ];
  for (const [index, pressure] of pressures.entries()) {
    // Oldest first, three days apart: the first of six lies 5 * 72 + 2 = 362 hours back, the last
    // 2.
    const hoursAgo = (pressures.length - 1 - index) * 72 + 2;
    measured('BLOOD_PRESSURE', pressure, hoursAgo);
    // Rises by five each time, from 78 to 103.
    measured('HEART_RATE', [78 + index * 5], hoursAgo);
  }
  // Unusual twice within a day.
  measured('HEART_RATE', [104], 1);
}
