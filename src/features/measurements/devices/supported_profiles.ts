import type { ParsedDeviceReading } from './gatt_payload';

interface SupportedProfile {
  service: number;
  characteristic: number;
  /** Each value replaces the one before; otherwise each is a reading of its own. */
  isContinuous: boolean;
  type: ParsedDeviceReading['type'];
}

/** What a device may be able to do, in the order in which it is asked. */
export const supportedProfiles: readonly SupportedProfile[] = [
  { service: 0x1810, characteristic: 0x2a35, isContinuous: false, type: 'BLOOD_PRESSURE' },
  { service: 0x1809, characteristic: 0x2a1c, isContinuous: false, type: 'BODY_TEMPERATURE' },
  { service: 0x181d, characteristic: 0x2a9d, isContinuous: false, type: 'BODY_WEIGHT' },
  { service: 0x1822, characteristic: 0x2a5e, isContinuous: false, type: 'SPO2' },
  { service: 0x1808, characteristic: 0x2a18, isContinuous: false, type: 'BLOOD_GLUCOSE' },
  { service: 0x180d, characteristic: 0x2a37, isContinuous: true, type: 'HEART_RATE' },
];

export const supportedServiceUuids: readonly number[] = supportedProfiles.map(({ service }) => service);

/** The 16 bits that tell standard services apart; null for a maker's own. */
export function shortUuidOf(text: string): number | null {
  const plain = text.trim().toLowerCase().replace('0x', '');
  const [, short] = /^(?:0000)?([0-9a-f]{4})(?:-0000-1000-8000-00805f9b34fb)?$/.exec(plain) ?? [];
  // Either all of the long form, or none of it.
  return short && (plain.length === 4 || plain.length === 36) ? Number.parseInt(short, 16) : null;
}

export function profilesForServices(services: readonly string[]): SupportedProfile[] {
  const known = services.map(shortUuidOf);
  return supportedProfiles.filter(({ service }) => known.includes(service));
}
