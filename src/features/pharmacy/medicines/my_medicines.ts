import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { MedicationDoseRow, MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { isOpenDose } from '../../../../contract/workspace/nursing';
import { currentHolders } from '../../../core/account/holders';
import { readBackendClient } from '../../../core/backend/backend';
import { mustHold } from '../../../core/backend/json_map';
import { type KeptCopy, keptCopy, kindAbout, onlyOne } from '../../../core/offline/kept_copy';
import { keptQueue } from '../../../core/offline/kept_queue';
import { allergiesLike } from '../../../core/patient/allergies_like';
import { allergiesProvider } from '../../../core/patient/known_allergies';
import { localNow, phoneClock, realTime } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import type { WaitingDose } from './dose_outbox';
import { inOwnCalendar, isSameDose, plannedDoses } from './planned_doses';

/**
 * A treatment with the known allergies that speak against it, which may have been recorded after it was prescribed;
 * without any list where they couldn't be read.
 */
export interface FollowedPlan extends MedicationPlanRow {
  allergies?: readonly string[];
}

/** A dose with what somebody has recorded of it. */
export interface KnownDose extends MedicationDoseRow {
  /** Only this phone knows of it. */
  isUnsent?: boolean;
}

/** The hour stays: a phone that is days off shows it in its own calendar. */
export const withRecorded = (dose: MedicationDoseRow, recorded: KnownDose | undefined): KnownDose =>
  recorded ? { ...dose, status: recorded.status, isUnsent: recorded.isUnsent } : dose;

interface MedicinesOverview {
  plans: readonly FollowedPlan[];
  doses: readonly KnownDose[];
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
  if (savedOn != null && savedOn !== formatIsoDate(new Date())) {
    const planned = plannedDoses(data.plans, formatIsoDate(localNow()), savedOn);
    // What she has recorded since.
    const doses = planned.map((dose) =>
      withRecorded(
        dose,
        data.doses.find((known) => isSameDose(known, dose)),
      ),
    );
    return { ...data, doses, savedAt };
  }
  // Without a network nothing has compared its clock since it was switched on.
  const isUncompared = savedAt != null && phoneClock.getState().behind == null;
  const doses = isUncompared ? inOwnCalendar(data.doses, data.behind ?? 0) : data.doses;
  return { ...data, doses, savedAt };
}

async function loadOverview(patientId: string): Promise<MedicinesOverview> {
  const holders = currentHolders();
  // Read first: what is sent meanwhile is known to the backend by then.
  const waiting = await keptQueue<WaitingDose>('tuvela.dose_outbox.v1')
    .read()
    .catch(() => []);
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
    doses: doses
      .filter(({ plan_id }) => plans.some(({ id }) => id === plan_id))
      .map((dose) =>
        // What the backend knows already holds.
        isOpenDose(dose.status)
          ? withRecorded(dose, waiting.find((each) => isSameDose(each.dose, dose))?.dose)
          : dose,
      ),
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
      patientId == null
        ? (): KeptCopy<MedicinesOverview> => ({ data: { plans: [], doses: [] }, savedAt: null })
        : keptCopy(kindAbout('meds', patientId), () => loadOverview(patientId), onlyOne),
    select: asOfToday,
    staleTime: 0,
    refetchOnWindowFocus: true,
  });

/** Reads them again, whatever the day is that the page still shows. */
export const renewMedicines = (holders: QueryClient, patientId: string): Promise<void> =>
  holders.invalidateQueries({ queryKey: medicinesOverviewProvider(patientId).queryKey.slice(0, 2) });
