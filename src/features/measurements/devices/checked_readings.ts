import { contentKey } from '../../../core/backend/same_content';
import { type WrittenMoment, writtenNow } from '../../../core/offline/written_moment';
import { serverNow } from '../../../core/state/server_clock';
import { parseDateText } from '../../../core/text/dates';
import type { ParsedDeviceReading } from './gatt_payload';

/** When a reading came from its device, by the clock of this phone. */
interface Arrival extends WrittenMoment {
  measured_at: string;
}

/** A reading as its owner sees it before it is sent. That may be hours later, when the page was lost meanwhile. */
export interface CheckedReading {
  reading: ParsedDeviceReading;
  arrival: Arrival;
  /** Only what the model measures can be sent. */
  isRecognised: boolean;
  isChosen: boolean;
  /** What she has said about a date that is far from that of its arrival. */
  time: 'now' | 'device' | null;
}

/** What a device has sent now, behind what it had sent before and nobody has decided on yet. */
export function addReceived(
  earlier: readonly CheckedReading[],
  readings: readonly ParsedDeviceReading[],
  types: readonly string[],
): CheckedReading[] {
  const known = new Set(earlier.map(({ reading }) => contentKey(reading)));
  const fresh = readings.filter((reading) => !known.has(contentKey(reading)));
  const arrival = { measured_at: serverNow().toISOString(), ...writtenNow() };
  return [
    ...earlier,
    ...fresh.map((reading) => {
      const isRecognised = types.includes(reading.type);
      return { reading, arrival, isRecognised, isChosen: isRecognised, time: null };
    }),
  ];
}

/** A clock that fell back files a dangerous value as an old one, and nobody is alerted. */
const doubtful = 5 * 3_600_000;

export function isTimeDoubtful({ reading, arrival }: CheckedReading): boolean {
  const at = parseDateText(reading.measuredAt);
  return at != null && Math.abs(at.getTime() - Date.parse(arrival.measured_at)) >= doubtful;
}

export const isAnswered = (checked: CheckedReading): boolean =>
  checked.time != null || !isTimeDoubtful(checked);

/** When it was taken by the device's clock; null where its arrival counts, also when that clock is a little ahead. */
export function takenAt({ reading, arrival, time }: CheckedReading): Date | null {
  const at = time === 'now' ? null : parseDateText(reading.measuredAt);
  return at && at.getTime() < Date.parse(arrival.measured_at) ? at : null;
}
