import { expect, test } from 'vitest';
import { judgeReadings, readVitals, refusalProblems, waitingSince } from './vital_readings';

const sent = (typed: object, glucoseUnit = 'mmol/L') =>
  readVitals({ ...typed }, glucoseUnit).readings.map(({ item }) => [
    item.type,
    item.value,
    item.value_secondary,
    item.unit,
  ]);

test.each([
  [{ temperature: ' 38,5 ' }, [['BODY_TEMPERATURE', 38.5, null, '°C']]],
  [{ systolic: '120' }, [['BLOOD_PRESSURE', 120, null, 'mmHg']]],
  [{ systolic: '120', diastolic: '80' }, [['BLOOD_PRESSURE', 120, 80, 'mmHg']]],
  [{ pain: '0', urine: '' }, [['PAIN_SCORE', 0, null, '/10']]],
])('%j is sent as it was typed', (typed, items) => expect(sent(typed)).toEqual(items));

test.each([
  [{ pulse: '7é', weight: '70' }, ['pulse'], ['weight']],
  [{ systolic: '120', diastolic: '8O' }, ['diastolic'], []],
  [{ systolic: '12/8' }, ['systolic'], []],
  [{ diastolic: '80' }, ['diastolic'], []],
  [{ systolic: '13', diastolic: '8', pain: '14', height: '170' }, ['systolic', 'pain'], ['height']],
])('%j keeps only what can be read', (typed, wrong, read) => {
  const { readings, problems } = readVitals(typed, 'mmol/L');
  expect(Object.keys(problems)).toEqual(wrong);
  expect(readings.map(({ fields }) => fields[0])).toEqual(read);
});

test('what was typed on an earlier round keeps its time, and the rest is measured now', () => {
  const [long, short] = [3_600_000, 60_000].map((ago) => ({ at: new Date(Date.now() - ago).toISOString() }));
  const typed = {
    systolic: '120',
    diastolic: '80',
    pulse: '72',
    typedAt: { systolic: long, diastolic: long },
  };
  const { readings } = readVitals({ ...typed, typedAt: { ...typed.typedAt, pulse: short } }, 'mmol/L');
  const [pressure, pulse] = readings.map(({ item }) => item.measured_at);
  expect(pressure).toBe(long?.at);
  expect(pulse && short && pulse > short.at).toBe(true);
  expect(waitingSince(typed)).toBe(long?.at);
  expect(waitingSince({ ...typed, systolic: '', diastolic: '' })).toBeNull();
});

test('a reading says at its field why it was refused, and nothing while it waits', () => {
  const { readings } = readVitals({ systolic: '120', pulse: '90', weight: '70', height: '170' }, 'mmol/L');
  const verdicts = [
    ['REJECTED', 'SECONDARY_VALUE_INVALID'],
    ['REJECTED', 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
    ['DUPLICATE', null],
  ] as const;
  const judged = judgeReadings(
    readings,
    verdicts.map(([status, reason], index) => {
      return { client_id: readings[index]?.item.client_id ?? null, status, reason, evaluation: null };
    }),
  );
  expect(judged.map(({ isKept }) => isKept)).toEqual([false, false, true]);
  expect(Object.keys(refusalProblems(judged))).toEqual(['diastolic', 'pulse']);
});
