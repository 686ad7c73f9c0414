import {
  goodQuality,
  leastQuality,
  type PhoneDescription,
} from '../../../../contract/measurements/sensor_sessions';
import type { FrameBrightness } from '../../../core/platform/frame_brightness';
import type { MeasurementOutboxEntry } from '../readings/measurement_outbox';
import { buildPhoneMeasurementEntry, buildSessionEndingNow, type WaitingSession } from './sensor_sessions';
import {
  bandPassByMovingAverages,
  findPeaks,
  isUnbroken,
  meanOf,
  normalizedAutocorrelation,
  resampleUniform,
  roundTo,
  sampleStdDev,
  type TimedSample,
} from './signal';

/** How long the finger lies on the lens. */
export const pulseSeconds = 30;
export const pulseAlgorithm = 'tuvela-ppg-ac-1.0';

const rate = 30;
const shortestCapture = 10_000;
const settling = 2 * rate;
const flat = 1e-6;

/** What can be told apart, in beats a minute. */
const slowest = 40;
const fastest = 180;
/** How far two beats may lie apart, in ticks: some more than that, so that a pulse out of these bounds shows as one. */
const shortestBeat = 6;
const longestBeat = 46;
/** Two beats later the curve often fits a little better than one beat later. */
const nearlyBest = 0.85;

/** The finger glows evenly; a room has light and dark places. As a share of the mean brightness. */
export const mostUneven = 0.35;
/** Below that mean brightness there is no light behind the finger. */
export const darkest = 20;

export interface PulseAnalysis {
  /** Null where no pulse between 40 and 180 was found. */
  bpm: number | null;
  /** From 0 to 1. */
  quality: number;
  /** What was found in the light: the beats, without its slow changes. */
  signal: number[];
}

/** What the page draws while the finger lies there. */
export const pulseCurve = (samples: readonly TimedSample[]): number[] =>
  bandPassByMovingAverages(resampleUniform(samples, rate), rate);

/** How many ticks lie between two beats, and how well the curve fits there; null where it never does. */
function findBeat(signal: number[]): { length: number; fit: number } | null {
  const fitAt = (lag: number) => normalizedAutocorrelation(signal, lag);
  const fits = Array.from({ length: longestBeat + 2 }, (_, lag) => (lag < shortestBeat - 1 ? 0 : fitAt(lag)));
  const peaks = findPeaks(fits, 1, 0).filter((lag) => lag >= shortestBeat);
  const best = Math.max(...peaks.map((lag) => fits[lag] ?? 0));
  const lag = peaks.find((each) => (fits[each] ?? 0) >= nearlyBest * best);
  if (lag === undefined) return null;
  const [before = 0, fit = 0, after = 0] = fits.slice(lag - 1, lag + 2);
  const bend = before - 2 * fit + after;
  // The top of the curve through the three lies between the ticks.
  return { length: bend === 0 ? lag : lag + (0.5 * (before - after)) / bend, fit };
}

/** Beats a minute as somebody would count them; 0 for fewer than two. */
function countBeats(signal: number[]): number {
  const peaks = findPeaks(signal, 10, 0);
  const [first = 0, last = 0] = [peaks[0], peaks.at(-1)];
  return peaks.length < 2 ? 0 : ((peaks.length - 1) / ((last - first) / rate)) * 60;
}

const share = (value: number) => Math.min(Math.max(value, 0), 1);

/** Finds the pulse in how bright the finger was. */
export function analysePulseSignal(samples: readonly TimedSample[]): PulseAnalysis {
  const length = (samples.at(-1)?.time ?? 0) - (samples[0]?.time ?? 0);
  if (length < shortestCapture) return { bpm: null, quality: 0, signal: [] };
  const whole = resampleUniform(samples, rate);
  const settled = whole.slice(Math.min(settling, Math.floor(whole.length / 4)));
  const signal = bandPassByMovingAverages(settled, rate);
  const beat = sampleStdDev(signal) < flat || !isUnbroken(samples) ? null : findBeat(signal);
  if (!beat) return { bpm: null, quality: 0, signal };
  const bpm = (60 * rate) / beat.length;
  const counted = countBeats(signal);
  const agreement = counted === 0 ? 0 : share(1 - Math.abs(bpm - counted) / bpm);
  return {
    bpm: bpm < slowest || bpm > fastest ? null : bpm,
    quality: share(0.7 * share(beat.fit) + 0.3 * agreement),
    signal,
  };
}

/** A pulse that was measured, with what is sent of it. */
export interface FinishedPulse extends PulseAnalysis {
  frames: number;
  session: WaitingSession;
  reading?: MeasurementOutboxEntry;
}

/** What the page shows of the curve. */
const latestTicks = 300;

/** Called when the time is over: that is when it was measured. */
export function finishCameraPulse(
  patientId: string,
  frames: readonly FrameBrightness[],
  device_info: PhoneDescription = {},
): FinishedPulse {
  const analysis = analysePulseSignal(frames.map(({ time, mean }) => ({ time, value: mean })));
  const isFinger = meanOf(frames.map(({ spread }) => spread)) <= mostUneven;
  const { bpm, quality, signal } = isFinger ? analysis : { ...analysis, bpm: null, quality: 0 };
  const signal_quality = roundTo(quality, 3);
  const session = buildSessionEndingNow(patientId, pulseSeconds, {
    kind: 'PPG_HEART',
    category: 'C_ESTIMATE',
    method: 'CAMERA_PPG',
    algorithm_version: pulseAlgorithm,
    signal_quality,
    status: quality >= leastQuality ? 'VALID' : 'LOW_QUALITY',
    metrics: {
      ...(bpm != null && { bpm: roundTo(bpm, 1) }),
      duration_s: pulseSeconds,
      frames: frames.length,
    },
    device_info,
  });
  return {
    bpm,
    quality,
    signal: signal.slice(-latestTicks).map((value) => roundTo(value, 3)),
    frames: frames.length,
    session,
    ...(bpm != null && {
      reading: buildPhoneMeasurementEntry(session, {
        type: 'HEART_RATE',
        value: roundTo(bpm, 1),
        unit: 'bpm',
        estimate: true,
        quality: quality >= goodQuality ? 'GOOD' : 'QUESTIONABLE',
        context: { algorithm_version: pulseAlgorithm, signal_quality },
      }),
    }),
  };
}

/** Whether there is a pulse to be shown and saved. */
export const hasPulse = ({ bpm, quality }: PulseAnalysis): boolean => bpm != null && quality >= leastQuality;
