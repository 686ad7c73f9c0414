import { GattDecodeError } from '../../../core/errors/gatt_decode_error';
import type { OpenDevice } from '../../../core/platform/bluetooth';
import { decodeGattPayload, type ParsedDeviceReading } from './gatt_payload';
import { profilesForServices, supportedProfiles } from './supported_profiles';

const mostReadings = 50;
const collecting = 30_000;

/** What one device has sent while it was listened to. */
class GattReadingSession {
  readonly readings: ParsedDeviceReading[] = [];
  /** The newest value of what never stops sending. */
  latestContinuous: ParsedDeviceReading | null = null;
  /** What couldn't be read, or was no good by the device's own word. */
  rejectedFrames = 0;
  private readonly seenKeys = new Set<string>();

  add(characteristic: number, payload: DataView): void {
    let decoded: ParsedDeviceReading[];
    try {
      decoded = decodeGattPayload(characteristic, payload);
    } catch (failure) {
      if (!(failure instanceof GattDecodeError)) throw failure;
      this.rejectedFrames += 1;
      return;
    }
    const profile = supportedProfiles.find((each) => each.characteristic === characteristic);
    for (const reading of decoded) {
      if (reading.quality === 'INVALID') this.rejectedFrames += 1;
      else if (profile?.isContinuous) this.latestContinuous = reading;
      else this.keep(reading);
    }
  }

  /** Everything to be looked at. */
  all = (): ParsedDeviceReading[] => [
    ...this.readings,
    ...(this.latestContinuous ? [this.latestContinuous] : []),
  ];

  /** Devices repeat what nobody has confirmed. */
  private keep(reading: ParsedDeviceReading): void {
    const { type, value, secondaryValue, measuredAt } = reading;
    const key = [type, value, secondaryValue, measuredAt].join('|');
    if (this.seenKeys.has(key)) return;
    this.seenKeys.add(key);
    if (this.readings.length < mostReadings) this.readings.push(reading);
  }
}

const glucoseService = 0x1808;
const recordAccess = 0x2a52;
/** Asks a glucose meter for the last reading that it holds. */
const reportLastRecordCommand = Uint8Array.of(1, 6);

/** Ends early when nobody waits any more. */
const wait = (milliseconds: number, left: AbortSignal): Promise<void> =>
  new Promise((resolve) => {
    if (left.aborted) return resolve();
    const timer = setTimeout(resolve, milliseconds);
    left.addEventListener('abort', () => {
      clearTimeout(timer);
      resolve();
    });
    return undefined;
  });

/**
 * Listens to a device for half a minute, and lets go of it as soon as the page is left. `onReceived` gets everything so
 * far at each arrival: many devices forget what they have delivered.
 */
export async function readHealthDevice(
  device: OpenDevice,
  left: AbortSignal,
  onReceived: (readings: ParsedDeviceReading[]) => void = () => {},
): Promise<GattReadingSession> {
  const session = new GattReadingSession();
  const close = () => device.close();
  left.addEventListener('abort', close);
  try {
    const profiles = profilesForServices(await device.services());
    if (profiles.length === 0) return session;
    // One after the other: phones lose the second of two requests.
    for (const { service, characteristic } of profiles) {
      await device.listen(service, characteristic, (value) => {
        session.add(characteristic, value);
        onReceived(session.all());
      });
    }
    if (profiles.some(({ service }) => service === glucoseService)) {
      try {
        await device.listen(glucoseService, recordAccess, () => {});
        await device.write(glucoseService, recordAccess, reportLastRecordCommand);
      } catch {}
    }
    await wait(collecting, left);
    return session;
  } finally {
    left.removeEventListener('abort', close);
    close();
  }
}
