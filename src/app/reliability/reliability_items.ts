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

export const isAutostartManufacturer = (setup: PhoneSetup | null): boolean =>
  autostartManufacturers.some((maker) => setup?.manufacturer?.includes(maker));

/** What still keeps calls from arriving; nothing as long as nobody knows the phone's setup. */
export function missingReliabilityItems(
  setup: PhoneSetup | null,
  isAutostartConfirmed: boolean,
): ReliabilityItem[] {
  if (!setup) return [];
  const isOff = (...keys: (keyof PhoneSetup)[]) => keys.some((key) => setup[key] === false);
  const items: [ReliabilityItem, boolean][] = [
    ['notifications', isOff('notifications')],
    ['background', isOff('battery', 'backgroundAllowed')],
    ['autostart', isAutostartManufacturer(setup) && !isAutostartConfirmed],
    ['data', isOff('dataSaverOff')],
    ['fullScreen', isOff('fullScreen')],
    ['micCamera', isOff('microphone', 'camera')],
    ['location', isOff('location')],
  ];
  return items.filter(([, isMissing]) => isMissing).map(([item]) => item);
}

/** Where nobody may be held up. */
export function isChecklistExempt(location: string): boolean {
  const path = pathOf(location);
  return path.startsWith('/call') || path === '/emergency' || path === '/legal';
}
