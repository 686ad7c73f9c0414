import { measurementType } from '../../contract/measurements/measurement_types';
import type { HandoffPrefillRow, NursingProcedures } from '../../contract/workspace/nursing';
import { isOpenTask } from '../../contract/workspace/tasks';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { hoursAheadFor, hoursAheadIn } from '../geo/local_time';
import { sentenceOf } from '../laboratory/critical_results';
import { orderOf, validResultOf } from '../laboratory/results';
import { numbersText } from '../measurements/ranges';
import { keepDosesCurrent } from '../pharmacy/doses';
import type { Tables } from '../tables';
import type { CareTask } from './tables';

/** By how many hours the clock on the wall is ahead of UTC, in the ward or else where the patient lives. */
function hoursAheadAtBed(tables: Tables, patientId: string): number {
  const stay = tables.admissions.find((each) => each.patientId === patientId && each.dischargedAt === null);
  const department = tables.departments.get(stay?.departmentId);
  return department
    ? hoursAheadIn(tables.organisations.get(department.organisationId)?.zoneCode)
    : hoursAheadFor(tables, patientId);
}

const joined = (...parts: (string | null | undefined)[]): string => parts.filter(Boolean).join(' ');
const because = (reason: string | null) => (reason ? ` : ${reason}` : '');

/** The lines of a hand-over, from what was recorded in the hours before now and is planned in as many after. */
function recordedLines({ tables, clock }: World, patientId: string, hours: number): HandoffPrefillRow {
  const hoursAhead = hoursAheadAtBed(tables, patientId);
  /** "08:05" */
  const hourOf = (instant: string) =>
    new Date(Date.parse(instant) + hoursAhead * 3_600_000).toISOString().slice(11, 16);
  const [from, now, to] = [clock.now({ hours: -hours }), clock.now(), clock.now({ hours })];
  const ofPatient = (row: { patientId: string | null }) => row.patientId === patientId;
  const isPast = (at: string) => at >= from && at <= now;

  const readings = tables.measurements
    .where((reading) => ofPatient(reading) && reading.status === 'ACTIVE' && isPast(reading.measuredAt))
    .sort((one, other) => one.measuredAt.localeCompare(other.measuredAt));
  const doses = tables.medicationDoses
    .where((dose) => ofPatient(dose) && dose.scheduledAt <= to)
    .map((dose) => ({ ...dose, plan: tables.medicationPlans.mustGet(dose.planId) }))
    .sort((one, other) => one.scheduledAt.localeCompare(other.scheduledAt));
  const medicine = ({ plan }: (typeof doses)[number]) => joined(plan.medicationName, plan.strength);
  const tasks = tables.careTasks.where(ofPatient);
  const endedTasks = (status: CareTask['status']) =>
    tasks.filter(
      ({ id, status: current }) =>
        current === status &&
        tables.careTaskEvents.find(
          ({ taskId, toStatus, at }) => taskId === id && toStatus === status && isPast(at),
        ),
    );

  const criticalResults = tables.labResults
    .where(({ isCritical, validatedAt }) => isCritical && isPast(validatedAt ?? ''))
    .filter(
      ({ id, itemId }) => ofPatient(orderOf(tables, itemId)) && validResultOf(tables, itemId)?.id === id,
    )
    .map((result) => {
      const seen = tables.resultAcknowledgements.get(result.id);
      const by = tables.profiles.get(seen?.userId)?.fullName ?? 'personne';
      const value = `${hourOf(result.validatedAt ?? '')} ${sentenceOf(tables, result)}`;
      return `${value}, critique, vu par ${by}${because(seen?.note ?? null)}`;
    });

  return {
    vitals: readings.map((reading) =>
      joined(
        hourOf(reading.measuredAt),
        measurementType(reading.type)?.name[0] ?? reading.type,
        numbersText(reading).replaceAll('.', ','),
        reading.unit,
      ),
    ),
    care_done: endedTasks('DONE').map(({ title, outcomeNote }) => title + because(outcomeNote)),
    care_not_done: endedTasks('NOT_DONE').map(
      ({ title, notDoneReason }) => `Non réalisé : ${title}${notDoneReason ? ` (${notDoneReason})` : ''}`,
    ),
    meds_given: doses
      .filter(({ takenAt }) => takenAt !== null && isPast(takenAt))
      .map((dose) => `${joined(hourOf(dose.takenAt ?? ''), medicine(dose))}, ${dose.plan.doseText}`),
    incidents: [
      ...criticalResults,
      ...doses
        .filter(({ status, scheduledAt }) => status === 'SKIPPED' && isPast(scheduledAt))
        .map(
          (dose) =>
            joined(hourOf(dose.scheduledAt), medicine(dose), 'non administré') + because(dose.skipReason),
        ),
      ...doses
        .filter(({ status, scheduledAt }) => status === 'MISSED' && isPast(scheduledAt))
        .map((dose) => joined(hourOf(dose.scheduledAt), medicine(dose), 'non noté')),
    ],
    todo: [
      ...tasks
        .filter(({ status }) => isOpenTask(status))
        .map(({ title, dueAt }) => joined(dueAt && hourOf(dueAt), title)),
      ...doses
        .filter(({ status, scheduledAt }) => status === 'SCHEDULED' && scheduledAt <= to)
        .map((dose) => `${joined(hourOf(dose.scheduledAt), medicine(dose))}, ${dose.plan.doseText}`),
    ],
  };
}

/** Whoever cared for a patient then still finds, and ends, her own notes. */
const lastRound = { days: -1 };

export const handoffProcedures: Implementation<
  Pick<NursingProcedures, 'patient_handoffs' | 'handoff_prefill' | 'save_handoff'>
> = {
  patient_handoffs({ p_patient: patientId }, caller, { handoffs, profiles }, { clock }) {
    const isFormer = !caller.caresFor(patientId);
    if (isFormer) caller.must(caller.caredFor(patientId, clock.now(lastRound), clock.now()));
    return handoffs
      .where((handoff) => handoff.patientId === patientId)
      .filter(({ authorUserId }) => !isFormer || authorUserId === caller.userId)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
      .map(({ authorUserId, status, validatedAt, createdAt, content }) => ({
        author: profiles.get(authorUserId)?.fullName ?? '',
        status,
        validated_at: validatedAt,
        created_at: createdAt,
        content,
      }));
  },

  handoff_prefill({ p_patient: patientId, p_hours: hours }, caller, _tables, world) {
    caller.mustCareFor(patientId);
    keepDosesCurrent(world);
    return recordedLines(world, patientId, hours);
  },

  save_handoff(params, caller, { handoffs }, { clock }) {
    const { p_id, p_patient: patientId, p_content: content, p_validate, p_hours: periodHours } = params;
    // What those who take over have to know may be written after the discharge.
    if (!caller.caredFor(patientId, clock.now(lastRound), clock.now())) caller.mustCareFor(patientId);
    const authorUserId = caller.mustBeSignedIn();
    const now = clock.now();
    const written = {
      content,
      periodHours,
      status: p_validate ? ('VALIDATED' as const) : ('DRAFT' as const),
      validatedAt: p_validate ? now : null,
    };
    if (p_id === null) return handoffs.insert({ ...written, patientId, authorUserId, createdAt: now }).id;
    const before = handoffs.mustGet(p_id);
    caller.must(before.authorUserId === authorUserId && before.patientId === patientId);
    if (before.status === 'VALIDATED') throw new Refusal('FORBIDDEN');
    return handoffs.update(p_id, written).id;
  },
};
