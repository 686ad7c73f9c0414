/** What a sensor has told: a value, and when, in milliseconds since the beginning. */
export interface TimedSample {
  time: number;
  value: number;
}

/** One value for each tick of a steady rate. */
export type Signal = readonly number[];

/** 0 for an empty list. */
export const meanOf = (values: Signal): number =>
  values.length === 0 ? 0 : values.reduce((sum, value) => sum + value, 0) / values.length;

/** The standard deviation of a sample; 0 for fewer than two values. */
export function sampleStdDev(values: Signal): number {
  if (values.length < 2) return 0;
  const mean = meanOf(values);
  return Math.sqrt(values.reduce((sum, value) => sum + (value - mean) ** 2, 0) / (values.length - 1));
}

/** As it is written with so many decimals. */
export const roundTo = (value: number, decimals: number): number => Number(value.toFixed(decimals));

/** Joins the samples by straight lines and reads these at a steady rate (in Hz), from the first to the last one. */
export function resampleUniform(samples: readonly TimedSample[], rate: number): number[] {
  const [first, last] = [samples[0], samples.at(-1)];
  if (!first || !last || samples.length < 2) return [];
  const signal: number[] = [];
  const step = 1000 / rate;
  let next = 1;
  for (let time = first.time; time <= last.time; time += step) {
    while (next < samples.length - 1 && (samples[next]?.time ?? 0) < time) next += 1;
    const [before = first, after = last] = [samples[next - 1], samples[next]];
    const between = after.time - before.time;
    const share = between === 0 ? 0 : Math.min(Math.max((time - before.time) / between, 0), 1);
    signal.push(before.value + share * (after.value - before.value));
  }
  return signal;
}

/**
 * How much a signal is like itself so many ticks later; 1 at most. What the end of the signal leaves out counts as
 * unlike, which makes little of long distances.
 */
export function normalizedAutocorrelation(signal: Signal, lag: number): number {
  const mean = meanOf(signal);
  let alike = 0;
  let whole = 0;
  for (const [index, value] of signal.entries()) {
    whole += (value - mean) ** 2;
    const later = signal[index + lag];
    if (later !== undefined) alike += (value - mean) * (later - mean);
  }
  return whole === 0 ? 0 : alike / whole;
}

/** Each value becomes the mean of the last `window` ones, or of as many as there are. */
export function trailingMovingAverage(signal: Signal, window: number): number[] {
  if (window <= 1) return [...signal];
  let sum = 0;
  return signal.map((value, index) => {
    sum += value - (index >= window ? (signal[index - window] ?? 0) : 0);
    return sum / Math.min(index + 1, window);
  });
}

/** Moves such means back to the middle of what they stand for. */
export const centreShift = (signal: Signal, window: number): number[] =>
  signal.map((_, index) => signal[Math.min(index + Math.floor(window / 2), signal.length - 1)] ?? 0);

/** Takes away what changes more slowly than within `long` seconds, and what trembles faster than within `short`. */
export function bandPassByMovingAverages(signal: Signal, rate: number, long = 1.5, short = 0.12): number[] {
  const smoothed = (seconds: number) => {
    const window = Math.round(seconds * rate);
    return centreShift(trailingMovingAverage(signal, Math.max(1, window)), window);
  };
  const baseline = smoothed(long);
  return smoothed(short).map((value, index) => value - (baseline[index] ?? 0));
}

/** Where a signal has its tops above a threshold; of those nearer to each other than the distance the highest. */
export function findPeaks(signal: Signal, minDistance: number, threshold: number): number[] {
  const peaks: number[] = [];
  for (let index = 1; index < signal.length - 1; index += 1) {
    const [before = 0, value = 0, after = 0] = signal.slice(index - 1, index + 2);
    if (!(value > threshold && value >= before && value > after)) continue;
    const last = peaks.at(-1);
    if (last === undefined || index - last >= minDistance) peaks.push(index);
    else if (value > (signal[last] ?? 0)) peaks[peaks.length - 1] = index;
  }
  return peaks;
}

/** Longer than that nobody knows what the sensor would have told. */
const longestGap = 1_000;

/** Whether the samples are all there: the phone may have had more urgent things to do. */
export const isUnbroken = (samples: readonly TimedSample[]): boolean =>
  samples.every(({ time }, index) => time - (samples[index - 1]?.time ?? time) <= longestGap);
