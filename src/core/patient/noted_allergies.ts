import { queryOptions } from '@tanstack/react-query';
import type { TimelineRow } from '../../../contract/record/record';
import { authorisedPatientsProvider } from '../account/authorised_patients';
import { currentHolders } from '../account/holders';
import { onboardingStateProvider } from '../account/onboarding';
import { representedPatientsProvider } from '../account/represented_patients';
import { toAppError } from '../errors/app_error';
import { readPatientTimeline, timelinePageSize, timelinePurposes } from './patient_timeline';

/** As what somebody may read a record; null for who may not, whose try the patient would find in her log. */
async function purposeOf(patientId: string): Promise<string | null> {
  const holders = currentHolders();
  const { isPatient } = await holders.fetchQuery(onboardingStateProvider);
  const isHers = (person: { patientId: string }) => person.patientId === patientId;
  if (!isPatient && (await holders.fetchQuery(authorisedPatientsProvider)).some(isHers))
    return timelinePurposes.care;
  const family = await holders.fetchQuery(representedPatientsProvider);
  return family.some(({ patient_id }) => patient_id === patientId) ? timelinePurposes.own : null;
}

async function readEntries(patientId: string, purpose: string): Promise<string[]> {
  const substances = new Set<string>();
  let last: TimelineRow | undefined;
  do {
    const rows = await readPatientTimeline(patientId, last ?? null, purpose);
    for (const { entry_type, label, status } of rows)
      if (entry_type === 'ALLERGY' && label && (status ?? 'ACTIVE') === 'ACTIVE') substances.add(label);
    last = rows.length === timelinePageSize ? rows.at(-1) : undefined;
  } while (last);
  return [...substances];
}

async function readNotedAllergies(patientId: string): Promise<string[] | null> {
  const purpose = await purposeOf(patientId);
  if (purpose == null) return null;
  try {
    return await readEntries(patientId, purpose);
  } catch (failure) {
    if (toAppError(failure).kind !== 'forbidden') throw failure;
    // She may have closed her record since the lists were read that say who may open it.
    const holders = currentHolders();
    for (const { queryKey } of [authorisedPatientsProvider, representedPatientsProvider])
      void holders.invalidateQueries({ queryKey });
    if ((await purposeOf(patientId)) != null) throw failure;
    return null;
  }
}

/**
 * What the entries of somebody else's record say of allergies, for a backend that lets nobody read their table. Null
 * where the record is closed to who asks. Each read is told to the patient, so that it counts for some minutes.
 */
export const notedAllergiesProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['allergies', patientId, 'noted'],
    queryFn: () => readNotedAllergies(patientId),
    staleTime: 10 * 60_000,
  });
