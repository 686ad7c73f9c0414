import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { judgeReading } from './judge_reading';
import { measurementsProvider, parseMeasurement } from './measurements';

const holders = new QueryClient({ defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY } } });
vi.mock('../../../core/account/holders', () => ({ currentHolders: () => holders }));
vi.mock('../../../core/patient/judged_patient', () => ({
  knownPatients: async () => [{ bornOn: '1990-01-01', situations: [], mayBePregnant: false }],
}));
vi.mock('./measurement_outbox', () => ({ MeasurementOutbox: { read: async () => [] } }));

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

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
  const reading = {
    client_id: 'now',
    type: 'BLOOD_PRESSURE',
    value: 145,
    value_secondary: 85,
    unit: 'mmHg',
    measured_at: minutesAgo(0),
    quality: 'UNKNOWN',
    _patient: 'anna',
  } as const;
  expect(await judgeReading(reading)).toMatchObject({ evaluation });
});
