import { readPreference } from '../state/preferences';

/** A device that somebody has chosen. */
export interface NearbyDevice {
  /** After a restart a browser gives the same device another one. */
  id: string;
  name: string | null;
  /** Connects; it goes on for as long as nobody closes it. */
  open(): Promise<OpenDevice>;
}

export interface OpenDevice {
  /** The identifiers of its services, as far as they were asked for. */
  services(): Promise<string[]>;
  /** Runs for each value that a characteristic sends from now on. */
  listen(service: number, characteristic: number, onValue: (value: DataView) => void): Promise<void>;
  write(service: number, characteristic: number, value: Uint8Array<ArrayBuffer>): Promise<void>;
  close(): void;
}

/** Why Bluetooth can't be used; "needsTap" when the browser wants the person to press a button first. */
export type BleUnavailable =
  'noBrowserSupport' | 'unsupported' | 'poweredOff' | 'permissionDenied' | 'unknown' | 'needsTap';

export class BleUnavailableError extends Error {
  override readonly name = 'BleUnavailableError';

  constructor(readonly reason: BleUnavailable) {
    super(reason);
  }
}

export interface Bluetooth {
  /**
   * Lets the person choose a device near her that offers one of the services, or with `showsAll` any device: not each
   * of them tells what it measures. Null when she has chosen none.
   */
  choose(services: readonly number[], showsAll?: boolean): Promise<NearbyDevice | null>;
}

const simulatedBluetoothKey = 'tuvela.simulated_bluetooth';

/** The phone's own, or the one that developers simulate where there are no measuring devices. */
export async function readBluetooth(): Promise<Bluetooth> {
  if (import.meta.env.MODE === 'sandbox' && readPreference(simulatedBluetoothKey) != null)
    return (await import('./simulated_bluetooth')).simulateBluetooth(simulatedBluetoothKey);
  return browserBluetooth;
}

/** What browsers offer of it, as far as it is used here. */
interface BrowserBluetooth {
  getAvailability(): Promise<boolean>;
  requestDevice(options: object): Promise<BrowserDevice>;
}
interface BrowserDevice {
  id: string;
  name?: string;
  gatt: BrowserServer;
}
interface BrowserServer {
  connect(): Promise<BrowserServer>;
  disconnect(): void;
  getPrimaryServices(): Promise<{ uuid: string }[]>;
  getPrimaryService(
    service: number,
  ): Promise<{ getCharacteristic(characteristic: number): Promise<BrowserCharacteristic> }>;
}
interface BrowserCharacteristic extends EventTarget {
  value?: DataView;
  startNotifications(): Promise<unknown>;
  writeValueWithResponse(value: BufferSource): Promise<void>;
}

/** Some devices never answer. */
const longestConnecting = 15_000;

async function connect({ gatt }: BrowserDevice): Promise<BrowserServer> {
  const timer = setTimeout(() => gatt.disconnect(), longestConnecting);
  try {
    return await gatt.connect();
  } finally {
    clearTimeout(timer);
  }
}

const nearby = (device: BrowserDevice): NearbyDevice => ({
  id: device.id,
  name: device.name ?? null,
  async open() {
    const server = await connect(device);
    const characteristicOf = async (service: number, characteristic: number) =>
      (await server.getPrimaryService(service)).getCharacteristic(characteristic);
    return {
      services: async () => (await server.getPrimaryServices()).map(({ uuid }) => uuid),
      async listen(service, characteristic, onValue) {
        const source = await characteristicOf(service, characteristic);
        source.addEventListener('characteristicvaluechanged', () => source.value && onValue(source.value));
        await source.startNotifications();
      },
      write: async (service, characteristic, value) =>
        (await characteristicOf(service, characteristic)).writeValueWithResponse(value),
      close: () => server.disconnect(),
    };
  },
});

function reasonOf({ name, message }: Error): BleUnavailable | null {
  if (/gesture/i.test(message)) return 'needsTap';
  if (/adapter/i.test(message)) return 'poweredOff';
  if (name === 'NotAllowedError' || /permission|denied|disabled/i.test(message)) return 'permissionDenied';
  // Nothing was found, or nothing was chosen.
  return name === 'NotFoundError' ? null : 'unknown';
}

const browserBluetooth: Bluetooth = {
  async choose(services, showsAll = false) {
    const { bluetooth } = navigator as { bluetooth?: BrowserBluetooth };
    if (!bluetooth) throw new BleUnavailableError('noBrowserSupport');
    const options = showsAll
      ? { acceptAllDevices: true, optionalServices: [...services] }
      : { filters: services.map((service) => ({ services: [service] })), optionalServices: [...services] };
    // Straight from the tap: the browser forgets it after any wait.
    const chosen = bluetooth.requestDevice(options);
    try {
      return nearby(await chosen);
    } catch (failure) {
      const reason = reasonOf(failure as Error);
      if (reason == null) return null;
      const isThere = reason === 'needsTap' || (await bluetooth.getAvailability().catch(() => true));
      throw new BleUnavailableError(isThere ? reason : 'unsupported');
    }
  },
};
