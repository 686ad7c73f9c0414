import { expect, test, vi } from 'vitest';
import { noteNight, overlappingNight } from './sleep_night';

vi.mock('../readings/measurement_outbox', async () => ({
  buildMeasurementEntry: (_patient: string, reading: object) => reading,
}));

const at = (text: string) => new Date(`2027-${text}:00`);

test.each([
  ['across midnight', '03-10T08:00', '22:30', '06:30', '03-09T22:30', '03-10T06:30', 480],
  ['before she has got up today', '03-10T05:00', '22:30', '06:30', '03-08T22:30', '03-09T06:30', 480],
  ['after midnight', '03-10T09:00', '01:00', '07:00', '03-10T01:00', '03-10T07:00', 360],
  ['round the clock', '03-10T09:00', '07:00', '07:00', '03-09T07:00', '03-10T07:00', 1440],
  ['saved at the very minute', '03-10T06:30', '06:29', '06:30', '03-10T06:29', '03-10T06:30', 1],
  ['from one month to the next', '03-01T07:00', '23:15', '05:45', '02-28T23:15', '03-01T05:45', 390],
])('a night %s', (_what, now, bedtime, wakeUp, bed, wake, minutes) => {
  const answers = { bedtime, wakeUp, awakenings: 2, feeling: 4 };
  const { session, reading } = noteNight('anna', answers, at(now));
  expect(session.metrics).toEqual({ duration_min: minutes, awakenings: 2, feeling_1_5: 4 });
  expect(new Date(session.ended_at)).toEqual(at(wake));
  expect(new Date(session.started_at)).toEqual(at(bed));
  expect(reading).toMatchObject({ value: minutes, unit: 'min', measuredAt: at(wake) });
  expect(session).not.toHaveProperty('device_info');
});

test('a night counts as noted only for hours that another one has', () => {
  const night = (from: string, until: string) => ({
    started_at: `2027-03-${from}Z`,
    ended_at: `2027-03-${until}Z`,
  });
  const noted = [night('09T22:00', '10T06:00')];
  expect(overlappingNight(night('10T05:59', '10T07:00'), noted)).toBe(noted[0]);
  expect(overlappingNight(night('10T06:00', '10T07:00'), noted)).toBeUndefined();
});
