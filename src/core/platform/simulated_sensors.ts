import { readPreference } from '../state/preferences';
import type { SensorInventory } from './sensor_inventory';

const ordinaryPhone = {
  manufacturer: 'TECNO',
  model: 'SPARK 10',
  sdk: 33,
  android: '13',
  sensors: {
    camera_back: true,
    camera_back_megapixels: 50,
    camera_front: true,
    flash: true,
    microphone: true,
    accelerometer: true,
    gyroscope: false,
    magnetometer: true,
    proximity: true,
    light: true,
    barometer: false,
    heart_rate_sensor: false,
    step_counter: true,
    bluetooth: true,
    ble: true,
    gps: true,
    nfc: false,
    wifi: true,
    health_connect: false,
  },
};

/**
 * A cheap phone that tells of its sensors. The preference of that name holds as JSON what is different:
 * `{"flash": false}` is one without a light.
 */
export const simulateSensors = (preference: string): SensorInventory => ({
  ...ordinaryPhone,
  sensors: { ...ordinaryPhone.sensors, ...JSON.parse(readPreference(preference) || '{}') },
});
