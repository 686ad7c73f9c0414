import { type Explain, failureSentence } from '../../../core/errors/refusal';
import { type BleUnavailable, BleUnavailableError } from '../../../core/platform/bluetooth';
import type { Wording } from '../../../core/text/wording';

const bleUnavailableText: Record<Exclude<BleUnavailable, 'needsTap'>, Wording> = {
  noBrowserSupport: [
    'Ce navigateur ne peut pas lire les appareils Bluetooth. Saisissez vos mesures à la main, ou ouvrez Tuvela dans Chrome.',
    "This browser can't read Bluetooth devices. Enter your readings manually, or open Tuvela in Chrome.",
  ],
  unsupported: [
    'Ce téléphone ne prend pas en charge le Bluetooth basse consommation. Saisissez vos mesures à la main.',
    'This phone does not support Bluetooth Low Energy. Enter your readings manually.',
  ],
  poweredOff: [
    'Le Bluetooth est désactivé. Activez-le puis réessayez.',
    'Bluetooth is off. Turn it on and try again.',
  ],
  permissionDenied: [
    'Bluetooth refusé : autorisez-le dans les réglages du téléphone pour lire vos appareils.',
    'Bluetooth denied: allow it in the phone settings to read your devices.',
  ],
  unknown: [
    "Le Bluetooth n'est pas prêt. Réessayez dans un instant.",
    'Bluetooth is not ready. Try again in a moment.',
  ],
};

/** Why no device could be looked for; null where the person only has to press the button. */
export function bluetoothProblem(failure: unknown, otherwise: Explain = failureSentence): Wording | null {
  if (!(failure instanceof BleUnavailableError)) return otherwise(failure);
  return failure.reason === 'needsTap' ? null : bleUnavailableText[failure.reason];
}

export const oldPhonesNeedLocation: Wording = [
  'Sur un téléphone ancien, activez aussi la localisation.',
  'On an older phone, turn on the location as well.',
];
