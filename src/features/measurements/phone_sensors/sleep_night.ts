import type { SensorSession } from '../../../../contract/measurements/sensor_sessions';
import { localNow, realTime } from '../../../core/state/server_clock';
import { buildPhoneMeasurementEntry, buildSession, type Measured } from './sensor_sessions';

const day = 24 * 3_600_000;

/** The latest time that a clock has shown "06:30", as this phone shows it. */
function latestAt(time: string, until: Date): Date {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  const at = new Date(until);
  at.setHours(hours, minutes, 0, 0);
  return at > until ? new Date(at.getTime() - day) : at;
}

/** When the last night began and ended: the one before, as long as she hasn't got up yet today. */
function lastNight(now: Date, bedtime: string, wakeUp: string): { bed: Date; wake: Date } {
  const wake = latestAt(wakeUp, now);
  // Who goes to bed at the hour at which she gets up has slept round the clock.
  return { wake, bed: latestAt(bedtime, new Date(wake.getTime() - 1)) };
}

export interface SleepAnswers {
  bedtime: string;
  wakeUp: string;
  awakenings: number;
  /** From 1 for very bad to 5 for very good. */
  feeling: number;
}

export function noteNight(
  patientId: string,
  { bedtime, wakeUp, awakenings, feeling }: SleepAnswers,
  now = localNow(),
): Required<Measured> {
  const { bed, wake } = lastNight(now, bedtime, wakeUp);
  const minutes = Math.floor((wake.getTime() - bed.getTime()) / 60_000);
  const session = buildSession(patientId, {
    startedAt: realTime(bed),
    endedAt: realTime(wake),
    kind: 'SLEEP_DIARY',
    category: 'E_MANUAL',
    method: 'SLEEP_DIARY',
    status: 'VALID',
    metrics: { duration_min: minutes, awakenings, feeling_1_5: feeling },
  });
  return {
    session,
    reading: buildPhoneMeasurementEntry(session, { type: 'SLEEP_DURATION', value: minutes, unit: 'min' }),
  };
}

type Night = Pick<SensorSession, 'started_at' | 'ended_at'>;

/** One that was noted already for some of the same hours: she would count twice how long she has slept. */
export const overlappingNight = <Noted extends Night>(
  { started_at, ended_at }: Night,
  noted: readonly Noted[],
): Noted | undefined =>
  noted.find(
    (other) =>
      Date.parse(other.started_at) < Date.parse(ended_at) &&
      Date.parse(started_at) < Date.parse(other.ended_at),
  );
