import { pathOf } from '../../core/navigation/route';
import type { PhoneSetup } from '../../core/platform/phone_setup';

export type ReliabilityItem =
  'notifications' | 'background' | 'autostart' | 'data' | 'fullScreen' | 'micCamera' | 'location';

/** Makers whose phones keep applications from starting by themselves, and can't be asked whether they do. */
const autostartManufacturers = [
  'xiaomi',
  'redmi',
  'poco',
  'oppo',
  'realme',
  'vivo',
  'iqoo',
  'huawei',
  'honor',
  'tecno',
  'infinix',
  'itel',
  'transsion',
  'oneplus',
  'asus',
  'meizu',
  'letv',
  'leeco',
];

const isAutostartManufacturer = (setup: PhoneSetup | null): boolean =>
  autostartManufacturers.some((maker) => setup?.manufacturer?.includes(maker));

/** What the phone tells of each item, in the order in which they are shown. */
const measures: Record<ReliabilityItem, (keyof PhoneSetup)[]> = {
  notifications: ['notifications'],
  background: ['battery', 'backgroundAllowed'],
  autostart: [],
  data: ['dataSaverOff'],
  fullScreen: ['fullScreen'],
  micCamera: ['microphone', 'camera'],
  location: ['location'],
};

const items = Object.keys(measures) as ReliabilityItem[];

/** What can be said to be on or off: a browser can't tell all of it. */
export const knownReliabilityItems = (setup: PhoneSetup | null): ReliabilityItem[] =>
  items.filter((item) =>
    item === 'autostart'
      ? isAutostartManufacturer(setup)
      : measures[item].some((key) => typeof setup?.[key] === 'boolean'),
  );

/** What still keeps calls from arriving; nothing as long as nobody knows the phone's setup. */
export const missingReliabilityItems = (
  setup: PhoneSetup | null,
  isAutostartConfirmed: boolean,
): ReliabilityItem[] =>
  knownReliabilityItems(setup).filter((item) =>
    item === 'autostart' ? !isAutostartConfirmed : measures[item].some((key) => setup?.[key] === false),
  );

/** Where nobody may be held up. */
export function isChecklistExempt(location: string): boolean {
  const path = pathOf(location);
  return path.startsWith('/call') || path === '/emergency' || path === '/legal';
}
