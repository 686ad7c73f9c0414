import { readPreference, writePreference } from '../state/preferences';
import type { Phone, PhoneSettings, PhoneSetup } from './phone_setup';

const allOn: PhoneSetup = {
  notifications: true,
  battery: true,
  backgroundAllowed: true,
  dataSaverOff: true,
  fullScreen: true,
  microphone: true,
  camera: true,
  location: true,
  manufacturer: '',
};

/** What somebody turns on who finds her way through the settings. */
const turnedOn: Record<PhoneSettings, PhoneSetup> = {
  battery: { battery: true },
  app: { backgroundAllowed: true, microphone: true, camera: true, location: true },
  autostart: {},
  dataSaver: { dataSaverOff: true },
  fullScreenCalls: { fullScreen: true },
};

/**
 * A phone that knows everything about itself and grants whatever it is asked for. The preference of that name holds
 * its setup as JSON: `{"battery": false, "manufacturer": "tecno"}` is a phone that puts the application to sleep.
 */
export function simulatePhone(preference: string): Phone {
  const readSetup = (): PhoneSetup => ({ ...allOn, ...JSON.parse(readPreference(preference) || '{}') });
  const change = (setup: PhoneSetup) =>
    writePreference(preference, JSON.stringify({ ...readSetup(), ...setup }));
  return {
    readSetup: async () => readSetup(),
    request: async (permissions) =>
      change(Object.fromEntries(permissions.map((permission) => [permission, true]))),
    openSettings: async (settings) => change(turnedOn[settings]),
  };
}
