import type { PhoneDescription } from '../../../../contract/measurements/sensor_sessions';
import type { MeasurementOutboxEntry } from '../readings/measurement_outbox';
import { buildPhoneMeasurementEntry, buildSessionEndingNow, type WaitingSession } from './sensor_sessions';
import { meanOf, roundTo, sampleStdDev } from './signal';

/** With fewer breaths a count says nothing. */
export const fewestBreaths = 3;

interface BreathRate {
  ratePerMin: number;
  /** How much the time between two breaths varies, as a share of its mean; null for too few. */
  regularityCv: number | null;
}

/** `taps` are the breaths in, in milliseconds since the start; `span` is in seconds. */
export function breathRateOf(taps: readonly number[], span: number): BreathRate {
  const ratePerMin = span > 0 ? (taps.length * 60) / span : 0;
  if (taps.length < fewestBreaths) return { ratePerMin, regularityCv: null };
  const intervals = taps.slice(1).map((tap, index) => tap - (taps[index] ?? 0));
  return { ratePerMin, regularityCv: sampleStdDev(intervals) / meanOf(intervals) };
}

/** A count that has ended, with what is sent of it. */
export interface FinishedCount extends BreathRate {
  breaths: number;
  seconds: number;
  session: WaitingSession;
  reading: MeasurementOutboxEntry;
}

/** Called when the time is over: that is when it was measured. */
export function finishBreathCount(
  patientId: string,
  seconds: number,
  tapped: readonly number[],
  device_info: PhoneDescription = {},
): FinishedCount {
  // A slow phone notices the end late.
  const taps = tapped.filter((tap) => tap <= seconds * 1000);
  const rate = breathRateOf(taps, seconds);
  const session = buildSessionEndingNow(patientId, seconds, {
    kind: 'RESPIRATORY_COUNT',
    category: 'E_MANUAL',
    method: 'ASSISTED_COUNT',
    algorithm_version: 'tuvela-rr-count-1.0',
    status: 'VALID',
    metrics: {
      breaths: taps.length,
      duration_s: seconds,
      rate_per_min: rate.ratePerMin,
      ...(rate.regularityCv != null && { regularity_cv: roundTo(rate.regularityCv, 3) }),
    },
    device_info,
  });
  const reading = buildPhoneMeasurementEntry(session, {
    type: 'RESPIRATORY_RATE',
    value: rate.ratePerMin,
    unit: '/min',
  });
  return { ...rate, breaths: taps.length, seconds, session, reading };
}
