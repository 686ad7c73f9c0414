import { isWithin, spanAt } from '../../../../contract/measurements/measurement_types';
import type { MeasurementEvaluation, MeasurementItem } from '../../../../contract/measurements/readings';
import { currentHolders } from '../../../core/account/holders';
import { keptFamilyProvider } from '../../../core/account/kept_family';
import { keptPatientsProvider } from '../../../core/account/kept_patients';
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

/** Of a professional's patients the phone knows the year alone: then the first and the last day on which she can be born. */
async function birthdaysOf({
  _patient: patientId,
  _label: label,
}: MeasurementOutboxEntry): Promise<string[]> {
  const holders = currentHolders();
  if (label !== undefined) {
    const patients = await holders.ensureQueryData(keptPatientsProvider).catch(() => null);
    const year = patients?.data.find((patient) => patient.patientId === patientId)?.birthYear;
    return year ? [`${year}-01-01`, `${year}-12-31`] : [grownUp];
  }
  if (holders.getQueryData(onboardingStateProvider.queryKey)?.patientId === patientId) return [grownUp];
  const family = await holders.ensureQueryData(keptFamilyProvider).catch(() => null);
  const relative = family?.data.find(({ patient_id }) => patient_id === patientId);
  return relative ? [relative.date_of_birth] : [];
}

/**
 * What this phone can say by itself of a reading that nobody else has seen yet: whoever has no network must not take a
 * dangerous value for a harmless one.
 */
export async function judgeUnsent(reading: MeasurementOutboxEntry): Promise<MeasurementEvaluation | null> {
  // It asks for a proper reading, and says nothing else.
  if (reading.estimate) return null;
  const birthdays = await birthdaysOf(reading);
  return birthdays.some((bornOn) => isUrgent(reading, bornOn)) ? 'URGENT_VALUE' : null;
}
