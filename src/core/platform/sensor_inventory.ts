import { readPreference } from '../state/preferences';

/** What a phone tells of itself: "manufacturer", "model", "sdk", "android" and the map "sensors". */
export type SensorInventory = Readonly<Record<string, unknown>>;

const simulatedSensorsKey = 'tuvela.simulated_sensors';

/** Empty in a browser, which tells nothing of the kind; developers can simulate a phone that does. */
export async function readSensorInventory(): Promise<SensorInventory> {
  if (import.meta.env.MODE === 'sandbox' && readPreference(simulatedSensorsKey) !== null)
    return (await import('./simulated_sensors')).simulateSensors(simulatedSensorsKey);
  return {};
}
