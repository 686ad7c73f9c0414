import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { judgeReading, judgeUnsent } from './judge_reading';
import { measurementsProvider, parseMeasurement } from './measurements';

const holders = new QueryClient({ defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY } } });
vi.mock('../../../core/account/holders', () => ({ currentHolders: () => holders }));
vi.mock('../../../core/patient/judged_patient', () => ({
  knownPatients: async () => [{ bornOn: '1990-01-01', situations: [], mayBePregnant: false }],
}));
vi.mock('./measurement_outbox', () => ({ MeasurementOutbox: { read: async () => [] } }));

const aDay = 24 * 60;
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

const pressure = (value: number, measured_at: string) =>
  ({
    client_id: 'now',
    type: 'BLOOD_PRESSURE',
    value,
    value_secondary: 85,
    unit: 'mmHg',
    measured_at,
    quality: 'UNKNOWN',
    _patient: 'anna',
  }) as const;

test.each([
  ['ACTIVE', 'SEEN_TODAY'],
  ['ENTERED_IN_ERROR', 'ISOLATED_BREACH_REMEASURE'],
])('a pressure after a dangerous one that is %s means %s', async (status, evaluation) => {
  const before = parseMeasurement({
    id: 'before',
    measurement_type: 'BLOOD_PRESSURE',
    value_primary: 220,
    value_secondary: 90,
    unit: 'mmHg',
    measured_at: minutesAgo(20),
    source: 'MANUAL',
    status,
  });
  holders.setQueryData(measurementsProvider('anna').queryKey, [before]);
  expect(await judgeReading(pressure(145, minutesAgo(0)))).toMatchObject({ evaluation });
});

test.each([
  [null, true],
  ['ISOLATED_BREACH_REMEASURE', true],
  ['ALERT_RAISED', false],
] as const)(
  'to whom the backend says %s, of a danger that the phone knows: %s that nobody was told',
  async (answered, isUntold) => {
    const meaning = await judgeReading(pressure(220, minutesAgo(0)), answered);
    expect(meaning).toMatchObject({ evaluation: 'URGENT_VALUE', isKnownHereAlone: isUntold });
  },
);

test.each([
  ['of yesterday', aDay, {}, 'URGENT_VALUE'],
  ['of last week', 8 * aDay, {}, null],
  // It counts as taken now, as it does for the backend.
  ['of a clock that was wrong', 8 * aDay, { _unproven: Date.now() - aDay * 60_000 }, 'URGENT_VALUE'],
])('a dangerous pressure %s says the same before and after it was sent', async (_when, age, clock, says) => {
  const reading = { ...pressure(220, minutesAgo(age)), ...clock };
  expect(await judgeUnsent(reading)).toBe(says);
  expect(await judgeReading(reading)).toMatchObject({ evaluation: says });
});
