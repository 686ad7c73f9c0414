import { readSecure, writeSecure } from '../platform/secure_storage';

export interface DeviceIdentity {
  identifier: string;
  /** The backend knows the application by this one platform. */
  platform: 'android';
}

const storageKey = 'tuvela.device_id';
const shortestIdentifier = 8;

async function loadDeviceIdentity(): Promise<DeviceIdentity> {
  const stored = await readSecure(storageKey);
  if (stored && stored.length >= shortestIdentifier) return { identifier: stored, platform: 'android' };
  const identifier = crypto.randomUUID();
  await writeSecure(storageKey, identifier);
  return { identifier, platform: 'android' };
}

let known: Promise<DeviceIdentity> | null = null;

/** Who this device is to the backend; a failed read is tried again the next time. */
export function deviceIdentityProvider(): Promise<DeviceIdentity> {
  known ??= loadDeviceIdentity().catch((failure) => {
    known = null;
    throw failure;
  });
  return known;
}
