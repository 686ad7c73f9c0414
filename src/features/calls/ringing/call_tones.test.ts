import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { playBusyTone, setRingbackPlaying, startIncomingRing, stopRinging } from './call_tones';

const heard: string[] = [];
const vibrations: number[] = [];

vi.mock('../../../core/platform/tone_player', () => ({
  playMelody({ isRepeated }: { isRepeated?: boolean }) {
    heard.push(isRepeated ? 'starts' : 'once');
    return () => heard.push('stops');
  },
}));
vi.mock('../../../core/platform/haptics', () => ({ ringHaptic: () => vibrations.push(Date.now()) }));

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  heard.length = 0;
});
afterEach(() => vi.useRealTimers());

test('an incoming call rings once however often it is asked to, and vibrates until it stops', () => {
  startIncomingRing();
  startIncomingRing();
  vi.advanceTimersByTime(2_500);
  stopRinging();
  stopRinging();
  vi.advanceTimersByTime(5_000);
  expect(heard).toEqual(['starts', 'stops']);
  expect(vibrations).toEqual([0, 1_200, 2_400]);
});

test('the ringback follows the wish, and the busy tone ends by itself', () => {
  for (const on of [true, true, false, false, true, false]) setRingbackPlaying(on);
  expect(heard.splice(0)).toEqual(['starts', 'stops', 'starts', 'stops']);
  playBusyTone();
  vi.advanceTimersByTime(3_900);
  expect(heard).toEqual(['once']);
  vi.advanceTimersByTime(100);
  expect(heard).toEqual(['once', 'stops']);
});
