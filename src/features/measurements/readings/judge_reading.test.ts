import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { judgeReading, judgeUnsent } from './judge_reading';
import { measurementsProvider, parseMeasurement } from './measurements';
import { judgeAnswered } from './readings_here';

const holders = new QueryClient({ defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY } } });
vi.mock('../../../core/account/holders', () => ({ currentHolders: () => holders }));
vi.mock('../../../core/patient/judged_patient', () => ({
  knownPatients: async (_holders: QueryClient, id: string) =>
    id === 'unlisted' ? [] : [{ bornOn: '1990-01-01', situations: [], mayBePregnant: false }],
}));
vi.mock('./measurement_outbox', () => ({ MeasurementOutbox: { read: async () => [] }, BedsideOutbox: null }));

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

/** The backend has one pressure of hers. */
function store(reading: { measured_at: string; status: string }) {
  const row = parseMeasurement({
    id: 'stored',
    measurement_type: 'BLOOD_PRESSURE',
    value_primary: 220,
    value_secondary: 90,
    unit: 'mmHg',
    source: 'MANUAL',
    ...reading,
  });
  holders.setQueryData(measurementsProvider('anna').queryKey, [row]);
}

test.each([
  ['ACTIVE', 'SEEN_TODAY'],
  ['ENTERED_IN_ERROR', 'ISOLATED_BREACH_REMEASURE'],
])('a pressure after a dangerous one that is %s means %s', async (status, evaluation) => {
  store({ measured_at: minutesAgo(20), status });
  expect(await judgeReading(pressure(145, minutesAgo(0)))).toMatchObject({ evaluation });
});

test('what has arrived late says nothing any more once it was withdrawn', async () => {
  const measured_at = minutesAgo(20);
  const answered = { ...pressure(220, measured_at), evaluation: 'ALERT_RAISED', reason: null } as const;
  store({ measured_at, status: 'ACTIVE' });
  expect(await judgeAnswered([answered])).toHaveLength(1);
  store({ measured_at, status: 'ENTERED_IN_ERROR' });
  expect(await judgeAnswered([answered])).toEqual([]);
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

test('at the bed of somebody whom the phone has never listed a dangerous pressure is one', async () => {
  const reading = { ...pressure(220, minutesAgo(0)), _patient: 'unlisted' };
  expect(await judgeUnsent({ ...reading, _label: 'Joseph' })).toBe('URGENT_VALUE');
  // At home that may be a child.
  expect(await judgeUnsent(reading)).toBeNull();
});
