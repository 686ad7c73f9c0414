import { isOpenDose, onTimeHours } from '../../contract/workspace/nursing';
import { shortestText } from '../../contract/written_texts';
import type { Clock } from '../engine/clock';
import { addDays, instantOf } from '../engine/days';
import { Refusal } from '../engine/refusal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { isInHospital, wasInHospital } from '../permissions/care_of_stays';
import { isTakenNow } from '../record/running_treatment';
import { allergiesAgainst } from './ingredients';
import type { MedicationDose, MedicationPlan } from './tables';

/** Treatments without an end go on being planned. */
const daysAhead = 2;
/** After so many missed in a row the care team is told. */
const missesToTell = 3;

/** When the last dose of so many days is taken that begin then: what that day is past for is taken at the end. */
export function lastDose(
  clock: Clock,
  times: readonly string[],
  days: number,
  hoursAhead: number,
  begin = clock.now(),
): string | null {
  const first = clock.dayOf(begin, hoursAhead);
  return (
    Array.from({ length: days + 1 }, (_, later) => addDays(first, later))
      .flatMap((day) => times.map((time) => instantOf(day, time, hoursAhead)).sort())
      .filter((at) => at >= begin)[times.length * days - 1] ?? null
  );
}

/** Adds the doses of a treatment that are still missing, from its beginning on. */
export function planDoses({ tables, clock }: World, plan: MedicationPlan): void {
  const now = clock.now();
  const hoursAhead = hoursAheadFor(tables, plan.patientId);
  const lastDay = clock.today({ days: daysAhead }, hoursAhead);
  const end = plan.endDate && plan.endDate < lastDay ? plan.endDate : lastDay;
  const createdOn = plan.createdAt.slice(0, 10);
  const start = plan.startDate && plan.startDate > createdOn ? plan.startDate : createdOn;
  for (let day = start; day <= end; day = addDays(day, 1)) {
    for (const time of plan.reminderTimes) {
      const id = seedId(`dose ${plan.id} ${day} ${time}`);
      const scheduledAt = instantOf(day, time, hoursAhead);
      const isAsked = scheduledAt >= plan.createdAt && !(plan.lastDoseAt && scheduledAt > plan.lastDoseAt);
      if (!isAsked || tables.medicationDoses.get(id)) continue;
      tables.medicationDoses.insert({
        id,
        planId: plan.id,
        patientId: plan.patientId,
        scheduledAt,
        status: 'SCHEDULED',
        takenAt: null,
        skipReason: null,
        isReminded: scheduledAt <= now,
        recordedByUserId: null,
        clientEventId: null,
      });
    }
  }
}

const dayThere = ({ tables, clock }: World, patientId: string, instant: string): string =>
  clock.dayOf(instant, hoursAheadFor(tables, patientId));

/** Tells the patient and her care team once of each row of missed doses, and again once somebody has seen to it in vain. */
function tellOfMisses(world: World, { id: planId, patientId, medicationName }: MedicationPlan): void {
  const { tables, clock } = world;
  const told = tables.adherenceAlerts.where((alert) => alert.planId === planId).at(-1);
  const since = tables.medicationDoses
    .where((dose) => dose.planId === planId && dose.scheduledAt > (told?.raisedAt ?? ''))
    .filter(({ status }) => status !== 'SCHEDULED' && status !== 'CANCELLED')
    // What no nurse has noted the patient hasn't forgotten.
    .filter(({ scheduledAt }) => !wasInHospital(tables, patientId, scheduledAt))
    .sort((one, other) => one.scheduledAt.localeCompare(other.scheduledAt));
  const isMissed = ({ status }: MedicationDose) => status === 'MISSED';
  if (told?.acknowledgedByUserId === null && since.every(isMissed)) return;
  const latest = since.slice(-missesToTell);
  if (latest.length < missesToTell || !latest.every(isMissed)) return;
  tables.adherenceAlerts.insert({
    patientId,
    planId,
    raisedAt: clock.now(),
    acknowledgedByUserId: null,
    note: null,
  });
  const category = 'ADHERENCE_ALERT';
  // What an allergy speaks against she has rightly left: only those who treat her have to know.
  if (allergiesAgainst(tables, patientId, medicationName).length === 0) {
    world.notifySideOf(
      patientId,
      { category, titleKey: 'notifAdherenceMissedDoses' },
      { category, titleKey: 'notifCaregiverAdherenceAlert' },
    );
  }
  world.notifyCareTeam(patientId, 'MEDICATION_ADHERENCE', {
    category,
    titleKey: 'notifAdherenceAlertCareTeam',
  });
}

/** Tells once that it is time, however many medicines are to be taken. */
function remind(world: World, patientId: string): void {
  world.notifySideOf(patientId, { category: 'DOSE_REMINDER', titleKey: 'notifDoseReminder' });
}

/**
 * Plans the doses of all treatments, reminds of them, misses the old ones, and ends what is over. It happens by itself
 * every minute; whoever looks at doses or at adherence alerts does it first, so that nobody sees what no longer holds.
 * Whoever begins a treatment only adds its plan.
 */
export function keepDosesCurrent(world: World): void {
  const { medicationPlans, medicationDoses } = world.tables;
  const now = world.clock.now();
  const latestOnTime = world.clock.now({ hours: -onTimeHours });
  const toRemind = new Set<string>();
  for (const plan of medicationPlans.all()) {
    const isRunning = isTakenNow(plan);
    // Nobody is reminded to take what has harmed her, or told that she has forgotten it.
    const isToBeTaken = plan.status === 'ACTIVE';
    if (isRunning) planDoses(world, plan);
    let hasMissed = false;
    for (const { id, scheduledAt, isReminded } of medicationDoses.where(
      ({ planId, status }) => planId === plan.id && status === 'SCHEDULED',
    )) {
      const isMissed = scheduledAt < latestOnTime;
      if (isMissed) medicationDoses.update(id, { status: 'MISSED' });
      else if (!isRunning) medicationDoses.update(id, { status: 'CANCELLED' });
      else if (!isReminded && scheduledAt <= now) {
        medicationDoses.update(id, { isReminded: true });
        // In a hospital the nurses give it: told that it is time, she would take it twice.
        const isOwnToTake = isToBeTaken && !isInHospital(world.tables, plan.patientId);
        // An allergy may have been noted since it was prescribed.
        if (isOwnToTake && allergiesAgainst(world.tables, plan.patientId, plan.medicationName).length === 0) {
          toRemind.add(plan.patientId);
        }
      }
      hasMissed ||= isMissed;
    }
    if (hasMissed && isToBeTaken) tellOfMisses(world, plan);
    if (isRunning && plan.endDate && plan.endDate < dayThere(world, plan.patientId, latestOnTime)) {
      medicationPlans.update(plan.id, { status: 'COMPLETED' });
    }
  }
  for (const patientId of toRemind) remind(world, patientId);
}

/** Whether somebody has to go on giving medicines. */
export function hasDosesToCome(world: World, patientId: string): boolean {
  keepDosesCurrent(world);
  return world.tables.medicationDoses
    .where((dose) => dose.patientId === patientId)
    .some(({ status }) => status === 'SCHEDULED');
}

interface DoseOutcome {
  isTaken: boolean;
  at: string;
  /** Why it wasn't taken. */
  reason: string | null;
  clientEventId?: string | null;
}

/** Records a dose once, whoever does it. Whether she may is for her procedure to say. */
export function recordDose(
  world: World,
  userId: string,
  doseId: string,
  { isTaken, at, reason, clientEventId = null }: DoseOutcome,
): Readonly<MedicationDose> {
  const { medicationDoses } = world.tables;
  keepDosesCurrent(world);
  const dose = medicationDoses.mustGet(doseId);
  // The answer to the first try was lost.
  if (clientEventId !== null && dose.clientEventId === clientEventId) return dose;
  if (dose.status === 'CANCELLED') throw new Refusal('NOT_ALLOWED');
  if (!isOpenDose(dose.status)) throw new Refusal('DOSE_ALREADY_RECORDED');
  const skipReason = reason?.trim() ?? '';
  if (!isTaken && skipReason.length < shortestText) throw new Refusal('REASON_REQUIRED');
  const isLate = Date.parse(at) > Date.parse(dose.scheduledAt) + onTimeHours * 3_600_000;
  return medicationDoses.update(doseId, {
    status: isTaken ? (isLate ? 'TAKEN_LATE' : 'TAKEN') : 'SKIPPED',
    takenAt: isTaken ? new Date(at).toISOString() : null,
    skipReason: isTaken ? null : skipReason,
    recordedByUserId: userId,
    clientEventId,
  });
}
