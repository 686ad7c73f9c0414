import { queryOptions, useQuery } from '@tanstack/react-query';
import type { PhoneDescription } from '../../../../contract/measurements/sensor_sessions';
import { callAppRpc } from '../../../core/backend/backend';
import { type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { readSensorInventory, type SensorInventory } from '../../../core/platform/sensor_inventory';

export const sensorsOf = (inventory: SensorInventory): JsonMap => jsonMapOrEmpty(inventory.sensors);

export const inventoryHasSensor = (inventory: SensorInventory, sensor: string): boolean =>
  sensorsOf(inventory)[sensor] === true;

/** For certain: a browser says nothing of most sensors. */
export const inventoryLacksSensor = (inventory: SensorInventory, sensor: string): boolean =>
  sensorsOf(inventory)[sensor] === false;

const textIn = (inventory: SensorInventory, name: string): string => String(inventory[name] ?? '');

export const inventoryAndroidVersion = (inventory: SensorInventory): string => textIn(inventory, 'android');

/** "Android 13"; of any other system a browser only tells that it is one. */
const inventorySystem = (inventory: SensorInventory): string =>
  inventory.android === undefined && inventory.browser
    ? 'Web'
    : `Android ${inventoryAndroidVersion(inventory)}`;

export const inventoryDeviceLabel = (inventory: SensorInventory): string =>
  `${textIn(inventory, 'manufacturer')} ${textIn(inventory, 'model')}`.trim();

/** By this the backend knows a phone again, until its system is renewed. */
async function deviceKeyOf({
  manufacturer = null,
  model = null,
  sdk = null,
}: SensorInventory): Promise<string> {
  const identity = new TextEncoder().encode([manufacturer, model, sdk].map(String).join('|'));
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', identity));
  return Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

async function saveCapabilities(inventory: SensorInventory): Promise<void> {
  await callAppRpc('save_sensor_capabilities', {
    p_device_key: await deviceKeyOf(inventory),
    p_manufacturer: textIn(inventory, 'manufacturer') || null,
    p_model: textIn(inventory, 'model') || null,
    p_os: inventorySystem(inventory),
    p_caps: sensorsOf(inventory),
  });
}

/** Asked once in each run of the application, and told to the backend, which nobody waits for. */
export const phoneCapabilitiesProvider = queryOptions({
  queryKey: ['phone_capabilities'],
  async queryFn(): Promise<SensorInventory> {
    const inventory = await readSensorInventory().catch((): SensorInventory => ({}));
    if (Object.keys(inventory).length > 0) void saveCapabilities(inventory).catch(() => {});
    return inventory;
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});

/** How a measurement describes the phone it was made with. */
export function useSensorDeviceInfo(): PhoneDescription {
  const { data: inventory = {} } = useQuery(phoneCapabilitiesProvider);
  const [model, android] = [inventoryDeviceLabel(inventory), inventoryAndroidVersion(inventory)];
  return { ...(model && { model }), ...(android && { android }) };
}
