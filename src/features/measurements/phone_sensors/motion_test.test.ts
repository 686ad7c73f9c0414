import { expect, test } from 'vitest';
import { analyseBalance, analyseTremor, analyseWalk, finishMotionTest } from './motion_test';
import { noiseFrom } from './synthetic';

const weight = 9.81;

/** What a phone tells that is moved so, about sixty times a second and to the tenth. */
function felt(seconds: number, moved: (second: number) => number, noise = 0.1) {
  const chance = noiseFrom(seconds);
  return Array.from({ length: seconds * 60 }, (_, event) => {
    const time = event * (1000 / 60) + chance() * 3;
    const value = weight + moved(time / 1000) + noise * chance();
    return { time, value: Math.round(value * 10) / 10 };
  });
}
const swing = (frequency: number, strength: number) => (second: number) =>
  strength * Math.sin(2 * Math.PI * frequency * second);
/** Each step shakes the phone, and the heel a little more. */
const walk = (stepsPerMinute: number) => (second: number) =>
  swing(stepsPerMinute / 60, 2)(second) + swing(stepsPerMinute / 30, 0.8)(second);

test.each([70, 90, 110, 125, 140])('%i steps a minute are counted', (cadence) => {
  const { steps, regularityCv, quality, ...walked } = analyseWalk(felt(60, walk(cadence)));
  expect(Math.abs(steps - cadence)).toBeLessThanOrEqual(2);
  expect(Math.abs(walked.cadence - cadence)).toBeLessThanOrEqual(2.5);
  expect(regularityCv).toBeLessThan(0.1);
  expect(quality).toBeGreaterThan(0.9);
});

test.each([
  ['lies on a table', felt(60, () => 0), 0],
  ['was shaken twice', felt(60, (second) => (second < 2 ? 6 * Math.sin(2 * Math.PI * second) : 0)), 3],
  ['tells nothing', [], 0],
])('no walk is made of a phone that %s', (_what, samples, steps) => {
  expect(analyseWalk(samples)).toMatchObject({ steps, regularityCv: null, quality: 0 });
});

test('tells how much somebody sways, and nothing of a slow turn', () => {
  // Of a swing the deviation is its height by the root of two.
  const { sway } = analyseBalance(felt(30, swing(1, 0.6), 0));
  expect(sway).toBeGreaterThan(0.35);
  expect(sway).toBeLessThan(0.47);
  expect(analyseBalance(felt(30, swing(0.02, 0.6), 0)).sway).toBeLessThan(0.08);
});

test.each([3.5, 5, 8.25, 11])('a hand that trembles at %d Hz', (hertz) => {
  const { frequency, strength, quality } = analyseTremor(felt(15, swing(hertz, 1)));
  expect(frequency).toBe(hertz);
  expect(strength).toBeGreaterThan(0.6);
  expect(strength).toBeLessThan(0.75);
  expect(quality).toBeGreaterThan(0.9);
});

test('what the sensor has not told is no result', () => {
  const samples = felt(60, walk(110));
  const few = samples.filter((_, index) => index % 7 === 0);
  const broken = samples.filter(({ time }) => time < 20_000 || time > 22_000);
  const finished = [samples, few, broken].map((each) => finishMotionTest('anna', 'walk', each));
  expect(finished.map(({ isComplete }) => isComplete)).toEqual([true, false, false]);
  expect(finished.map(({ session }) => session.status)).toEqual(['VALID', 'LOW_QUALITY', 'LOW_QUALITY']);
  const still = finishMotionTest(
    'anna',
    'tremor',
    felt(15, () => 0, 0),
  ).session.metrics;
  expect(still).toEqual({ rms_ms2: 0, duration_s: 15, samples: 900 });
});
