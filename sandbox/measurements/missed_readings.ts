import { measurementType } from '../../contract/measurements/measurement_types';
import type { PlanItem } from '../../contract/measurements/plans';
import { addDays, instantOf } from '../engine/days';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { wasInHospital } from '../permissions/care_of_stays';
import { countsForPlans } from './alerts';
import type { MissedReading, MonitoringPlan, PlanReminders } from './tables';

const minute = 60_000;
const day = 24 * 60 * minute;
const week = 7 * day;
/** What was due longer ago doesn't change any more. */
const daysBack = 15;

/** What a plan asks for at one time. It may come early or late, but not so late that the next time has begun. */
interface Slot {
  dueAt: number;
  from: number;
  until: number;
  readings: number;
}

/** The days around a time, with one more at each end. */
function daysAround(from: number, until: number): string[] {
  const days = [new Date(from - day).toISOString().slice(0, 10)];
  const last = new Date(until + day).toISOString().slice(0, 10);
  for (let next = days[0] ?? last; next < last; days.push(next)) next = addDays(next, 1);
  return days;
}

/** Nobody waits for what has neither hours nor a week. */
function slotsOf(
  { tables }: World,
  { createdAt, patientId }: MonitoringPlan,
  { per_week, times = [] }: PlanItem,
  now: number,
): Slot[] {
  const start = Date.parse(createdAt);
  const earliest = Math.max(start, now - daysBack * day);
  if (per_week) {
    const weeks = Array.from({ length: Math.floor((now - start) / week) }, (_, past) => start + past * week);
    return weeks
      .map((from) => ({ dueAt: from + week, from, until: from + week + day, readings: per_week }))
      .filter(({ dueAt }) => dueAt >= earliest);
  }
  const hoursAhead = hoursAheadFor(tables, patientId);
  const due = daysAround(earliest, now)
    .flatMap((date) => times.map((time) => Date.parse(instantOf(date, time, hoursAhead))))
    .sort((one, other) => one - other);
  return due
    .map((dueAt, index) => ({
      dueAt,
      from: (dueAt + (due[index - 1] ?? dueAt)) / 2,
      until: (dueAt + (due[index + 1] ?? dueAt)) / 2,
      readings: 1,
    }))
    .filter(({ dueAt }) => dueAt >= earliest && dueAt <= now);
}

/** One plan's reminders reach people in the application, and on their phones where these can be reached. */
function deliver({ tables }: World, patientId: string): MissedReading['reminders'][number] {
  const userId = tables.patients.get(patientId)?.userId;
  const isReachable = tables.pushPhones.find((phone) => phone.userId === userId) !== undefined;
  return ['DELIVERED', isReachable ? 'DELIVERED' : 'FAILED'];
}

/** How many reminders have become due. */
function remindersDue({ most, intervalMinutes }: PlanReminders, since: number, until: number): number {
  return Math.min(most, Math.floor((until - since) / (intervalMinutes * minute)) + 1);
}

/**
 * Notes which readings of all plans were missed, reminds of them, and tells the professionals when too many were missed
 * in a row. It happens by itself every minute; whoever looks at missed readings does it first.
 */
export function keepMissedReadingsCurrent(world: World): void {
  const now = Date.parse(world.clock.now());
  const toRemind = new Set<MonitoringPlan>();
  for (const plan of world.tables.monitoringPlans.all()) {
    const { reminders } = plan;
    if (!reminders) continue;
    for (const item of plan.items) {
      const { isDue, inRow } = followItem(world, plan, reminders, item, now);
      if (isDue) toRemind.add(plan);
      escalate(world, plan, reminders, inRow);
    }
  }
  for (const plan of toRemind) remind(world, plan);
}

/** Answers whether somebody has to be reminded now, and the latest readings that were all missed, one after the other. */
function followItem(
  world: World,
  plan: MonitoringPlan,
  reminders: PlanReminders,
  item: PlanItem,
  now: number,
): { isDue: boolean; inRow: string[] } {
  const { type } = item;
  const { missedReadings, measurements } = world.tables;
  const { patientId, id: planId } = plan;
  const taken = measurements
    .where((reading) => reading.patientId === patientId && reading.type === type && countsForPlans(reading))
    .map(({ measuredAt }) => Date.parse(measuredAt))
    .sort((one, other) => one - other);
  let isDue = false;
  let inRow: string[] = [];
  for (const { dueAt, from, until, readings } of slotsOf(world, plan, item, now)) {
    const missedAt = dueAt + reminders.toleranceMinutes * minute;
    // The nurses measure who lies in a hospital, at their own hours.
    if (missedAt > now || wasInHospital(world.tables, patientId, new Date(dueAt).toISOString())) continue;
    const takenAt = taken.filter((at) => at >= from && at < until)[readings - 1];
    const id = seedId(`missed ${planId} ${type} ${dueAt}`);
    if (takenAt !== undefined && takenAt <= missedAt) {
      // It had waited on a phone without a network.
      if (missedReadings.get(id)) missedReadings.remove(id);
      inRow = [];
      continue;
    }
    const known =
      missedReadings.get(id) ??
      missedReadings.insert({
        id,
        patientId,
        planId,
        type,
        status: 'OPEN',
        dueAt: new Date(dueAt).toISOString(),
        reminders: [],
      });
    inRow = takenAt === undefined ? [...inRow, id] : [];
    const isOver = until <= now;
    const sent = remindersDue(reminders, missedAt, Math.min(now, until, takenAt ?? now));
    const missing = Math.max(0, sent - known.reminders.length);
    const status =
      takenAt !== undefined ? 'COMPLETED' : isOver && known.status === 'OPEN' ? 'EXPIRED' : known.status;
    if (missing === 0 && status === known.status) continue;
    const added = Array.from({ length: missing }, () => deliver(world, patientId));
    missedReadings.update(id, { status, reminders: [...known.reminders, ...added] });
    isDue ||= missing > 0 && !isOver && takenAt === undefined;
  }
  return { isDue, inRow };
}

/** Tells once of each row of missed readings. */
function escalate(
  world: World,
  { patientId, authorUserId }: MonitoringPlan,
  { escalateAfter, toCareTeam }: PlanReminders,
  inRow: readonly string[],
): void {
  const { missedReadings, clinicalAlerts } = world.tables;
  const newest = inRow.at(-1);
  const isTold = inRow.some((id) => missedReadings.get(id)?.status === 'ESCALATED');
  if (!newest || escalateAfter === null || inRow.length < escalateAfter || isTold) return;
  const { type } = missedReadings.update(newest, { status: 'ESCALATED' });
  clinicalAlerts.insert({
    patientId,
    severity: 'WARNING',
    why: `Mesures oubliées : ${measurementType(type)?.name[0] ?? type}`,
    raisedAt: world.clock.now(),
    acknowledgedByUserId: null,
    note: null,
  });
  const news = { category: 'MONITORING_ESCALATION', titleKey: 'notifMeasurementEscalation' } as const;
  if (toCareTeam) world.notifyCareTeam(patientId, 'MEASUREMENTS', news);
  else world.notifyOf(patientId, authorUserId, news);
}

function remind(world: World, { patientId, reminders }: MonitoringPlan): void {
  const news = { category: 'MONITORING_REMINDER', titleKey: 'notifMeasurementReminder' } as const;
  if (reminders?.toPatient) world.notifySideOf(patientId, news, reminders.toRepresentatives ? news : null);
  else if (reminders?.toRepresentatives) world.notifyGuardians(patientId, news);
}
