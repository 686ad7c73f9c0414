import { expect, test, vi } from 'vitest';
import { analysePulseSignal, finishCameraPulse, hasPulse } from './camera_pulse';
import { noiseFrom } from './synthetic';

vi.mock('../readings/measurement_outbox', async () => ({
  buildMeasurementEntry: (_patient: string, reading: object) => reading,
}));

interface Finger {
  /** Beats a minute. */
  pulse: number;
  /** How much brighter a beat is, of 255. */
  beat?: number;
  noise?: number;
  seconds?: number;
  spread?: number;
}

/** What a camera sees of a finger: beats with their second, lower wave, breaths, and frames that come unevenly. */
function glow({ pulse, beat = 2, noise = 0.4, seconds = 30, spread = 0.1 }: Finger) {
  const chance = noiseFrom(pulse);
  return Array.from({ length: seconds * 30 }, (_, frame) => {
    const time = frame * (1000 / 30) + chance() * 5;
    const turn = (2 * Math.PI * time * pulse) / 60_000;
    const wave = Math.sin(turn) + 0.45 * Math.sin(2 * turn + 1) + 0.15 * Math.sin(3 * turn + 2);
    const breath = 3 * Math.sin((2 * Math.PI * time) / 4200);
    return { time, mean: 110 + beat * wave + breath + noise * chance(), spread };
  });
}
const seen = (finger: Finger) => glow(finger).map(({ time, mean }) => ({ time, value: mean }));

test.each([42, 48, 55, 58, 60, 66, 72, 84, 96, 108, 116, 128, 144, 158, 171, 178])(
  'a pulse of %i is found as that',
  (pulse) => {
    const { bpm, quality } = analysePulseSignal(seen({ pulse }));
    expect(Math.abs((bpm ?? 0) - pulse)).toBeLessThan(pulse * 0.02);
    expect(quality).toBeGreaterThan(0.7);
  },
);

test.each([
  ['slower than can be told', { pulse: 33 }],
  ['faster than can be told', { pulse: 205 }],
  ['no finger that glows, only noise', { pulse: 70, beat: 0, noise: 2 }],
  ['less than ten seconds', { pulse: 70, seconds: 9 }],
  ['nothing at all', { pulse: 70, seconds: 0 }],
])('%s is no result', (_what, finger) => {
  expect(hasPulse(analysePulseSignal(seen(finger)))).toBe(false);
});

test('what the camera has not seen is not made up', () => {
  const samples = seen({ pulse: 72 }).filter(({ time }) => time < 14_000 || time > 15_500);
  expect(hasPulse(analysePulseSignal(samples))).toBe(false);
});

test('light that sways in a room is no pulse', () => {
  const finger = finishCameraPulse('anna', glow({ pulse: 72 }));
  const room = finishCameraPulse('anna', glow({ pulse: 72, spread: 0.5 }));
  expect([finger, room].map(hasPulse)).toEqual([true, false]);
  expect(room.reading).toBeUndefined();
  expect(finger.reading).toMatchObject({
    type: 'HEART_RATE',
    unit: 'bpm',
    estimate: true,
    quality: 'GOOD',
    measuredAt: new Date(finger.session.ended_at),
    context: { method: 'CAMERA_PPG', session_id: finger.session.id },
  });
});
