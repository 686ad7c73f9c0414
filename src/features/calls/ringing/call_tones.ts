import { ringHaptic } from '../../../core/platform/haptics';
import { type Note, playMelody } from '../../../core/platform/tone_player';

const trill: readonly Note[] = [
  [659, 0.12],
  [784, 0.12],
  [988, 0.12],
  [784, 0.12],
];
const ringtone = {
  notes: [...trill, ...trill, ...trill, [null, 1.2] as const],
  volume: 0.9,
  isRepeated: true,
};

// What telephones of the country play.
const ringback = {
  notes: [
    [425, 1],
    [null, 4],
  ] as const,
  volume: 0.6,
  isRepeated: true,
};
const busyTone = {
  notes: Array.from({ length: 6 }, (_, index): Note => [index % 2 === 0 ? 425 : null, 0.5]),
  volume: 0.6,
};

const betweenVibrations = 1_200;
const longestBusyTone = 4_000;

/** There is at most one of each, whatever page has asked for it. */
let stopRing: (() => void) | null = null;
let stopRingbackSound: (() => void) | null = null;

/** A call goes on without its tones: a phone that can't play them keeps nothing from happening. */
function play(melody: Parameters<typeof playMelody>[0]): () => void {
  try {
    return playMelody(melody);
  } catch {
    return () => {};
  }
}

/** Rings and vibrates for a call that nobody has answered yet. */
export function startIncomingRing(): void {
  if (stopRing) return;
  const stopRingtoneSound = play(ringtone);
  ringHaptic();
  const vibrating = setInterval(ringHaptic, betweenVibrations);
  stopRing = () => {
    clearInterval(vibrating);
    stopRingtoneSound();
  };
}

export function stopRinging(): void {
  stopRing?.();
  stopRing = null;
}

/** What the caller hears while the other phone rings. */
export function setRingbackPlaying(on: boolean): void {
  if (on === (stopRingbackSound != null)) return;
  stopRingbackSound?.();
  stopRingbackSound = on ? play(ringback) : null;
}

/** For a call that ends without being taken. It ends by itself, also when the page of the call is gone. */
export function playBusyTone(): void {
  setTimeout(play(busyTone), longestBusyTone);
}
