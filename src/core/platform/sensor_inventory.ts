import { readPreference } from '../state/preferences';
import { isFacingBack } from './camera';
import { watchMotion } from './motion';

/**
 * What is known of a phone: "manufacturer", "model", "sdk", "android" and the map "sensors"; and "browser" where a browser
 * has told it, which says nothing of most sensors.
 */
export type SensorInventory = Readonly<Record<string, unknown>>;

const simulatedSensorsKey = 'tuvela.simulated_sensors';

/** As the browser tells it; developers can simulate a phone that tells all by itself. */
export async function readSensorInventory(): Promise<SensorInventory> {
  if (import.meta.env.MODE === 'sandbox' && readPreference(simulatedSensorsKey) != null)
    return (await import('./simulated_sensors')).simulateSensors(simulatedSensorsKey);
  const [phone, cameras, motion, bluetooth] = await Promise.all([
    describePhone(),
    findCameras(),
    tellsOfMotion(),
    findBluetooth(),
  ]);
  const gps = 'geolocation' in navigator;
  return {
    browser: true,
    ...phone,
    sensors: { ...cameras, ...motion, ...bluetooth, gps },
  };
}

/** Not all browsers have it. */
interface BrowserDescription {
  platform: string;
  getHighEntropyValues(hints: string[]): Promise<{ model?: string; platformVersion?: string }>;
}

async function describePhone(): Promise<SensorInventory> {
  const { userAgentData: described } = navigator as { userAgentData?: BrowserDescription };
  const told = await described?.getHighEntropyValues(['model', 'platformVersion']).catch(() => null);
  const { model, platformVersion = '' } = told ?? {};
  return {
    ...(model && { model }),
    // "13.0.0"
    ...(described?.platform === 'Android' && { android: platformVersion.replace(/(\.0)+$/, '') }),
  };
}

/** Before somebody has let it use a camera, a browser only tells how many there are. */
async function findCameras(): Promise<SensorInventory> {
  const devices = await navigator.mediaDevices?.enumerateDevices().catch(() => null);
  if (!devices) return {};
  const cameras = devices.filter(({ kind }) => kind === 'videoinput');
  const microphone = devices.some(({ kind }) => kind === 'audioinput');
  const [only, another] = cameras;
  if (!only) return { microphone, camera_back: false, camera_front: false };
  if (another) return { microphone, camera_back: true, camera_front: true };
  return { microphone, ...(isFacingBack(only) && { camera_back: true, camera_front: false }) };
}

/** Where the person would have to be asked first, nothing is known; not all browsers answer that either. */
async function tellsOfMotion(): Promise<SensorInventory> {
  const { DeviceMotionEvent: source } = globalThis as { DeviceMotionEvent?: { requestPermission?: unknown } };
  const allowed = await navigator.permissions
    .query({ name: 'accelerometer' as PermissionName })
    .catch(() => null);
  if (source?.requestPermission && allowed?.state !== 'granted') return {};
  const enough = new AbortController();
  const accelerometer = await watchMotion(enough.signal, () => {}).then(
    () => true,
    () => false,
  );
  enough.abort();
  return { accelerometer };
}

/** Nothing where the browser itself can't use it: the phone may well have it. */
async function findBluetooth(): Promise<SensorInventory> {
  const { bluetooth } = navigator as { bluetooth?: { getAvailability(): Promise<boolean> } };
  return bluetooth ? { ble: await bluetooth.getAvailability().catch(() => true) } : {};
}
