import { expect, test, vi } from 'vitest';
import { inventoryAndroidVersion, inventoryDeviceLabel, inventoryHasSensor } from './phone_capabilities';

vi.mock('../../../core/backend/backend', () => ({}));

test('only a sensor that the phone is sure of counts', () => {
  const phone = { model: 'SPARK 10', android: 13, sensors: { flash: true, camera_back: 'true', ble: false } };
  const present = ['flash', 'camera_back', 'ble', 'gps'].filter((sensor) =>
    inventoryHasSensor(phone, sensor),
  );
  expect(present).toEqual(['flash']);
  expect([inventoryDeviceLabel(phone), inventoryAndroidVersion(phone)]).toEqual(['SPARK 10', '13']);
  expect([inventoryDeviceLabel({}), inventoryHasSensor({}, 'flash')]).toEqual(['', false]);
});
