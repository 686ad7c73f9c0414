import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { MedicationDoseRow, MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { mustHold } from '../../../core/backend/json_map';
import { userIdOrNull } from '../../../core/backend/stored_session';
import { toAppError } from '../../../core/errors/app_error';
import { showErrorSnack } from '../../../core/navigation/snack';
import { type KeptCopy, keptCopy, kindAbout, writeCachedSnapshot } from '../../../core/offline/kept_copy';
import { allergiesLike } from '../../../core/patient/allergies_like';
import { allergiesProvider } from '../../../core/patient/known_allergies';
import { localNow, phoneClock, realTime, serverNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { inOwnCalendar, plannedDoses } from './planned_doses';

/**
 * A treatment with the known allergies that speak against it, which may have been recorded after it was prescribed;
 * without any list where they couldn't be read.
 */
export interface FollowedPlan extends MedicationPlanRow {
  allergies?: readonly string[];
}

interface MedicinesOverview {
  plans: readonly FollowedPlan[];
  doses: readonly MedicationDoseRow[];
  /** How far the phone's clock was behind when they were read, in milliseconds. */
  behind?: number | null;
}

const latestFirst = { ascending: false, nullsFirst: false };

async function loadActivePlans(patientId: string): Promise<MedicationPlanRow[]> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('medication_plans')
    .select('*')
    .eq('patient_id', patientId)
    .in('status', ['ACTIVE', 'INTERRUPTION_REPORTED'])
    .order('created_at', latestFirst)
    .throwOnError();
  return mustHold(data, { id: 'string', medication_name: 'string', dose_text: 'string', status: 'string' });
}

/**
 * So long after its hour a dose of last evening still stands on the page of the new day; and so far into the next one it
 * counts what comes, or somebody would take a forgotten dose shortly before the one at midnight.
 */
const overnight = 6 * 3_600_000;

async function loadTodayDoses(patientId: string): Promise<MedicationDoseRow[]> {
  const { rest } = await readBackendClient();
  const now = localNow();
  const today = new Date(now).setHours(0, 0, 0, 0);
  const { data } = await rest
    .from('medication_doses')
    .select('*')
    .eq('patient_id', patientId)
    .gte('scheduled_at', realTime(Math.min(today, now.getTime() - overnight)).toISOString())
    .lt('scheduled_at', realTime(today + 86_400_000 + overnight).toISOString())
    .neq('status', 'CANCELLED')
    .order('scheduled_at', latestFirst)
    .throwOnError();
  return mustHold(data, { id: 'string', plan_id: 'string', scheduled_at: 'string', status: 'string' });
}

/** Yesterday's doses never pass for today's. */
function asOfToday({ data, savedAt }: KeptCopy<MedicinesOverview>) {
  // Both by the phone's own clock.
  const savedOn = savedAt && formatIsoDate(savedAt);
  const isPlanned = savedOn !== null && savedOn !== formatIsoDate(new Date());
  if (isPlanned) {
    const doses = plannedDoses(data.plans, formatIsoDate(localNow()), savedOn);
    return { ...data, doses, isPlanned, savedAt };
  }
  // Without a network nothing has compared its clock since it was switched on.
  const isUncompared = savedAt !== null && phoneClock.getState().behind === null;
  const doses = isUncompared ? inOwnCalendar(data.doses, data.behind ?? 0) : data.doses;
  return { ...data, doses, isPlanned, savedAt };
}

async function loadOverview(patientId: string): Promise<MedicinesOverview> {
  const holders = currentHolders();
  const known = allergiesProvider(patientId);
  const [treatments, doses, allergies] = await Promise.all([
    loadActivePlans(patientId),
    loadTodayDoses(patientId),
    // Her doses can be read all the same.
    holders.fetchQuery(known).catch(() => holders.getQueryData(known.queryKey)),
  ]);
  const plans = treatments.map((plan) => ({
    ...plan,
    allergies: allergies && allergiesLike(plan.medication_name, allergies).map(({ substance }) => substance),
  }));
  // Of a treatment that ended in the night nobody could read which medicine it was.
  return {
    plans,
    doses: doses.filter(({ plan_id }) => plans.some(({ id }) => id === plan_id)),
    behind: phoneClock.getState().behind,
  };
}

/**
 * What a patient takes, and today's doses, the latest first. Nurses and parents record them too, so it is read again
 * whenever the page is looked at.
 */
export const medicinesOverviewProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['medicines_overview', patientId, formatIsoDate(localNow())],
    queryFn:
      patientId === null
        ? (): KeptCopy<MedicinesOverview> => ({ data: { plans: [], doses: [] }, savedAt: null })
        : keptCopy(kindAbout('meds', patientId), () => loadOverview(patientId)),
    select: asOfToday,
    staleTime: 0,
    refetchOnWindowFocus: true,
  });

/** Reads them again, whatever the day is that the page still shows. */
export const renewMedicines = (holders: QueryClient, patientId: string): Promise<void> =>
  holders.invalidateQueries({ queryKey: medicinesOverviewProvider(patientId).queryKey.slice(0, 2) });

/** By what was pressed: pressed again after an answer was lost, it is still the same event. */
const eventIds = new Map<string, string>();

function eventIdOf(event: string): string {
  const id = eventIds.get(event) ?? crypto.randomUUID();
  eventIds.set(event, id);
  return id;
}

/**
 * Records that a dose was taken, or why not, and answers whether it did. Where somebody else was first, it says so and
 * shows what she has recorded.
 */
export async function recordDose(
  holders: QueryClient,
  { id, patient_id }: MedicationDoseRow,
  reason: string | null,
): Promise<boolean> {
  const { queryKey } = medicinesOverviewProvider(patient_id);
  const owner = userIdOrNull();
  const isTaken = reason === null;
  let isRecorded = true;
  try {
    await callAppRpc('record_dose', {
      p_dose: id,
      p_taken: isTaken,
      p_taken_at: serverNow().toISOString(),
      p_skip_reason: reason,
      p_client_event_id: eventIdOf(`${id} ${reason}`),
    });
    const status = isTaken ? 'TAKEN' : 'SKIPPED';
    const shown = holders.setQueryData(
      queryKey,
      (known) =>
        known && {
          ...known,
          data: {
            ...known.data,
            doses: known.data.doses.map((dose) => (dose.id === id ? { ...dose, status } : dose)),
          },
        },
    );
    // She may put the phone away before they have been read again, and take it twice where there is no network.
    if (shown && owner && owner === userIdOrNull()) {
      const { data, savedAt } = shown;
      const copied = writeCachedSnapshot(kindAbout('meds', patient_id), owner, data, savedAt ?? undefined);
      await copied.catch(() => {});
    }
  } catch (failure) {
    if (toAppError(failure).kind !== 'doseAlreadyRecorded') throw failure;
    showErrorSnack(failure);
    isRecorded = false;
  }
  void renewMedicines(holders, patient_id);
  return isRecorded;
}
