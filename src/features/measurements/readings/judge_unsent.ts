import { isWithin, spanAt } from '../../../../contract/measurements/measurement_types';
import type { MeasurementEvaluation, MeasurementItem } from '../../../../contract/measurements/readings';
import { currentHolders } from '../../../core/account/holders';
import { keptFamilyProvider } from '../../../core/account/kept_family';
import { onboardingStateProvider } from '../../../core/account/onboarding';
import type { MeasurementOutboxEntry } from './measurement_outbox';

/** Whoever has an account of her own is judged like every grown-up. */
const grownUp = '1970-01-01';

export function isUrgent(
  { type, unit, value, value_secondary: second, measured_at: measuredAt }: MeasurementItem,
  bornOn: string,
): boolean {
  const isSafe = (number: number, isSecond: boolean) =>
    isWithin(number, spanAt({ type, unit, measuredAt, bornOn }, 'safe', isSecond));
  return !isSafe(value, false) || (typeof second === 'number' && !isSafe(second, true));
}

async function birthdayOf(patientId: string): Promise<string | null> {
  const holders = currentHolders();
  if (holders.getQueryData(onboardingStateProvider.queryKey)?.patientId === patientId) return grownUp;
  const family = await holders.ensureQueryData(keptFamilyProvider).catch(() => null);
  return family?.data.find(({ patient_id }) => patient_id === patientId)?.date_of_birth ?? null;
}

/**
 * What this phone can say by itself of a reading that nobody else has seen yet: whoever has no network must not take a
 * dangerous value for a harmless one.
 */
export async function judgeUnsent(reading: MeasurementOutboxEntry): Promise<MeasurementEvaluation | null> {
  // It asks for a proper reading, and says nothing else.
  if (reading.estimate) return null;
  const bornOn = await birthdayOf(reading._patient);
  return bornOn && isUrgent(reading, bornOn) ? 'URGENT_VALUE' : null;
}
