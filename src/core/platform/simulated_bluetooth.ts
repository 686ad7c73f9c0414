import { readPreference } from '../state/preferences';
import type { Bluetooth, NearbyDevice, OpenDevice } from './bluetooth';

/** One value that a device sends: from which characteristic of which service, and its bytes. */
type Sent = readonly [service: number, characteristic: number, bytes: readonly number[]];

const now = (): number[] => {
  const date = new Date();
  const year = date.getFullYear();
  return [
    year & 0xff,
    year >> 8,
    date.getMonth() + 1,
    date.getDate(),
    date.getHours(),
    date.getMinutes(),
    date.getSeconds(),
  ];
};

/** 124/81 with a pulse of 68. */
const pressure = (time: readonly number[]): Sent => [
  0x1810,
  0x2a35,
  [0x16, 124, 0, 81, 0, 95, 0, ...time, 68, 0, 0, 0],
];

/** By their names, one for each profile; what they send comes in that order. */
const devices: Readonly<Record<string, () => Sent[]>> = {
  // Sends each reading twice, and one that breaks off.
  'Tension Duo': () => {
    const time = now();
    return [pressure(time), pressure(time), [0x1810, 0x2a35, [0x16, 124]]];
  },
  // Its clock fell back when the battery was changed.
  'Bras M3': () => [pressure([0xe5, 0x07, 1, 1, 0, 3, 0])],
  Thermo: () => [[0x1809, 0x2a1c, [0x00, 0x76, 0x01, 0x00, 0xff]]],
  'Balance 200': () => [[0x181d, 0x2a9d, [0x00, 0xb0, 0x36]]],
  'Oxy 1': () => [[0x1822, 0x2a5e, [0x00, 97, 0, 71, 0]]],
  'Gluco G2': () => [[0x1808, 0x2a18, [0x02, 1, 0, ...now(), 0x5f, 0xb0, 0x11]]],
  'Ceinture cardio': () => [66, 67, 69].map((beats) => [0x180d, 0x2a37, [0x06, beats]]),
};

const fullUuid = (service: number): string =>
  `0000${service.toString(16).padStart(4, '0')}-0000-1000-8000-00805f9b34fb`;

function openDevice(sent: readonly Sent[]): OpenDevice {
  const timers: ReturnType<typeof setTimeout>[] = [];
  return {
    services: async () => [...new Set(sent.map(([service]) => fullUuid(service)))],
    async listen(service, characteristic, onValue) {
      const own = sent.filter(([from, source]) => from === service && source === characteristic);
      for (const [index, [, , bytes]] of own.entries()) {
        const send = () => onValue(new DataView(Uint8Array.from(bytes).buffer));
        timers.push(setTimeout(send, 100 * (index + 1)));
      }
    },
    async write() {},
    close: () => timers.forEach(clearTimeout),
  };
}

/**
 * A phone in a room with measuring devices. The preference of that name holds the one that the person chooses; one with
 * a name that isn't listed vanishes as soon as somebody connects, and without a name she chooses none.
 */
export function simulateBluetooth(preference: string): Bluetooth {
  return {
    async choose(): Promise<NearbyDevice | null> {
      const name = readPreference(preference);
      if (!name) return null;
      return {
        id: crypto.randomUUID(),
        name,
        async open() {
          const sent = devices[name];
          if (!sent) throw new DOMException('GATT Server is disconnected.', 'NetworkError');
          return openDevice(sent());
        },
      };
    },
  };
}
