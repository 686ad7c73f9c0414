import { expect, test, vi } from 'vitest';
import { simulateBluetooth } from '../../../core/platform/simulated_bluetooth';
import { readHealthDevice } from './gatt_reading_session';
import { profilesForServices, shortUuidOf } from './supported_profiles';

const chosen = vi.hoisted(() => ({ name: '' }));
vi.mock('../../../core/state/preferences', () => ({ readPreference: () => chosen.name }));

async function read(name: string, left = new AbortController()) {
  chosen.name = name;
  const device = await (await simulateBluetooth('').choose([]))?.open();
  if (!device) throw new Error('No device');
  const session = readHealthDevice(device, left.signal);
  await vi.runAllTimersAsync();
  const { readings, latestContinuous, rejectedFrames } = await session;
  return [
    readings.map(({ type, value }) => `${type} ${value}`).join(),
    latestContinuous?.value,
    rejectedFrames,
  ];
}

test.each([
  ['Tension Duo', 'BLOOD_PRESSURE 124,HEART_RATE 68', undefined, 1],
  ['Thermo', 'BODY_TEMPERATURE 37.4', undefined, 0],
  ['Balance 200', 'BODY_WEIGHT 70', undefined, 0],
  ['Oxy 1', 'SPO2 97,HEART_RATE 71', undefined, 0],
  ['Gluco G2', 'BLOOD_GLUCOSE 95', undefined, 0],
  ['Ceinture cardio', '', 69, 0],
])('%s sends %s', async (name, readings, latest, rejected) => {
  vi.useFakeTimers();
  expect(await read(name)).toEqual([readings, latest, rejected]);
});

test('a device is let go of when the page is left', async () => {
  vi.useFakeTimers();
  const left = new AbortController();
  left.abort();
  expect(await read('Thermo', left)).toEqual(['', undefined, 0]);
});

test.each([
  ['0x180D', 0x180d],
  [' 180D ', 0x180d],
  ['0000180D-0000-1000-8000-00805F9B34FB', 0x180d],
  ['1234-0000-1000-8000-00805f9b34fb', null],
])('%s is the service %s', (text, short) => {
  expect(shortUuidOf(text)).toBe(short);
  expect(profilesForServices([text])).toHaveLength(short ? 1 : 0);
});
