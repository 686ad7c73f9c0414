import {
  leastQuality,
  type PhoneDescription,
  type SensorSession,
} from '../../../../contract/measurements/sensor_sessions';
import { buildSessionEndingNow, type WaitingSession } from './sensor_sessions';
import {
  bandPassByMovingAverages,
  findPeaks,
  isUnbroken,
  meanOf,
  resampleUniform,
  roundTo,
  sampleStdDev,
  type TimedSample,
} from './signal';

export type MotionTest = 'walk' | 'balance' | 'tremor';

interface MotionRules {
  seconds: number;
  kind: SensorSession['kind'];
  algorithm: string;
  analyse: (samples: readonly TimedSample[]) => { quality: number; metrics: SensorSession['metrics'] };
}

const rate = 50;
const share = (value: number) => Math.min(Math.max(value, 0), 1);

/** A phone that lies on a table trembles too, by itself. */
const stillness = 0.2;
/** Nobody takes two steps within less. */
const shortestStep = 0.3 * rate;
/** With fewer steps nothing can be said of their regularity. */
const fewestSteps = 4;

interface Walk {
  steps: number;
  /** Steps a minute. */
  cadence: number;
  /** How much the time between two steps varies, as a share of its mean. */
  regularityCv: number | null;
  quality: number;
}

export function analyseWalk(samples: readonly TimedSample[]): Walk {
  const whole = resampleUniform(samples, rate);
  const nothing = { steps: 0, cadence: 0, regularityCv: null, quality: 0 };
  if (whole.length < 10 * rate) return nothing;
  const signal = bandPassByMovingAverages(whole, rate, 2, 0.1);
  const strength = sampleStdDev(signal);
  if (strength < stillness) return nothing;
  const peaks = findPeaks(signal, shortestStep, 0.5 * strength);
  const steps = peaks.length;
  const cadence = (steps * 60) / (whole.length / rate);
  if (steps < fewestSteps) return { ...nothing, steps, cadence };
  const intervals = peaks.slice(1).map((peak, index) => (peak - (peaks[index] ?? 0)) / rate);
  const regularityCv = sampleStdDev(intervals) / meanOf(intervals);
  return { steps, cadence, regularityCv, quality: share(1 - regularityCv) };
}

/** How much somebody sways who stands still, in m/s². */
export function analyseBalance(samples: readonly TimedSample[]): { sway: number; quality: number } {
  const whole = resampleUniform(samples, rate);
  if (whole.length < 10 * rate) return { sway: 0, quality: 0 };
  return { sway: sampleStdDev(bandPassByMovingAverages(whole, rate, 3, 0.2)), quality: 1 };
}

/** What is left over from reckoning with a phone that doesn't move. */
const flat = 1e-6;

/** From 2 to 15 Hz, four to each. */
const frequencies = Array.from({ length: 53 }, (_, index) => 2 + index / 4);

interface Tremor {
  /** In Hz; null for a hand that doesn't tremble. */
  frequency: number | null;
  /** In m/s². */
  strength: number;
  quality: number;
}

export function analyseTremor(samples: readonly TimedSample[]): Tremor {
  const whole = resampleUniform(samples, rate);
  if (whole.length < 8 * rate) return { frequency: null, strength: 0, quality: 0 };
  const mean = meanOf(whole);
  const moved = whole.map((value) => value - mean);
  const strength = Math.sqrt(meanOf(moved.map((value) => value * value)));
  if (strength < flat) return { frequency: null, strength, quality: 0 };
  const powers = frequencies.map((frequency) => {
    const turn = (2 * Math.PI * frequency) / rate;
    const sum = (wave: (angle: number) => number) =>
      moved.reduce((total, value, tick) => total + value * wave(turn * tick), 0);
    return sum(Math.cos) ** 2 + sum(Math.sin) ** 2;
  });
  const total = powers.reduce((sum, power) => sum + power, 0);
  const best = Math.max(...powers);
  const frequency = frequencies[powers.indexOf(best)] ?? null;
  return { frequency, strength, quality: share((best / total) * 4) };
}

export const motionTests: Readonly<Record<MotionTest, MotionRules>> = {
  walk: {
    seconds: 60,
    kind: 'WALK_TEST',
    algorithm: 'tuvela-gait-1.0',
    analyse(samples) {
      const { steps, cadence, regularityCv, quality } = analyseWalk(samples);
      const metrics = {
        steps,
        cadence_per_min: roundTo(cadence, 1),
        duration_s: 60,
        ...(regularityCv != null && { regularity_cv: roundTo(regularityCv, 3) }),
      };
      return { quality, metrics };
    },
  },
  balance: {
    seconds: 30,
    kind: 'BALANCE',
    algorithm: 'tuvela-balance-1.0',
    analyse(samples) {
      const { sway, quality } = analyseBalance(samples);
      return { quality, metrics: { sway_rms_ms2: roundTo(sway, 3), duration_s: 30 } };
    },
  },
  tremor: {
    seconds: 15,
    kind: 'TREMOR',
    algorithm: 'tuvela-tremor-1.0',
    analyse(samples) {
      const { frequency, strength, quality } = analyseTremor(samples);
      const metrics = {
        ...(frequency != null && { dominant_hz: frequency }),
        rms_ms2: roundTo(strength, 3),
        duration_s: 15,
      };
      return { quality, metrics };
    },
  },
};

/** So many times a second a sensor has to tell of itself. */
const fewestSamples = 10;

/** A test that has ended, with what is sent of it. */
export interface FinishedMotion {
  test: MotionTest;
  quality: number;
  /** Whether the sensor has told enough for a result. */
  isComplete: boolean;
  session: WaitingSession;
}

/** Called when the time is over: that is when it was measured. */
export function finishMotionTest(
  patientId: string,
  test: MotionTest,
  samples: readonly TimedSample[],
  device_info: PhoneDescription = {},
): FinishedMotion {
  const { seconds, kind, algorithm, analyse } = motionTests[test];
  const { metrics, ...analysis } = analyse(samples);
  const isComplete = samples.length >= seconds * fewestSamples && isUnbroken(samples);
  const quality = isComplete ? analysis.quality : 0;
  const session = buildSessionEndingNow(patientId, seconds, {
    kind,
    category: 'C_ESTIMATE',
    method: 'ACCELEROMETER',
    algorithm_version: algorithm,
    signal_quality: roundTo(quality, 3),
    status: quality >= leastQuality ? 'VALID' : 'LOW_QUALITY',
    metrics: { ...metrics, samples: samples.length },
    device_info,
  });
  return { test, quality, isComplete, session };
}
