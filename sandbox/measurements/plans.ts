import { convertMeasurement } from '../../contract/measurements/measurement_types';
import type { MonitoringPlanProcedures } from '../../contract/measurements/plans';
import { shortestNote } from '../../contract/written_texts';
import { mustBeHours } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { hoursAheadFor } from '../geo/local_time';
import type { Tables } from '../tables';
import { countsForPlans } from './alerts';
import { mustSeeMonitoring } from './monitoring';
import type { Measurement } from './tables';

const newestOf = ({ measurements }: Tables, patientId: string, type: string): Measurement | undefined =>
  measurements
    .where((reading) => reading.patientId === patientId && reading.type === type && countsForPlans(reading))
    .sort((one, other) => one.measuredAt.localeCompare(other.measuredAt))
    .at(-1);

export const planProcedures: Implementation<MonitoringPlanProcedures> = {
  create_monitoring_plan({ p_patient, p_program, p_title, p_items, p_instructions }, caller, tables, world) {
    caller.mustCareFor(p_patient);
    const title = p_title.trim();
    if (title.length < shortestNote || p_items.length === 0) throw new Refusal('NOT_ALLOWED');
    for (const { times = [] } of p_items) mustBeHours(times);
    const authorUserId = caller.mustBeSignedIn();
    // Nothing changes a plan: the new one takes the place of her own of that programme, or both would remind.
    const replaced = tables.monitoringPlans.where(
      (plan) =>
        plan.patientId === p_patient &&
        plan.authorUserId === authorUserId &&
        plan.program === p_program &&
        p_program !== 'OTHER',
    );
    for (const plan of replaced) tables.monitoringPlans.remove(plan.id);
    const { id } = tables.monitoringPlans.insert({
      patientId: p_patient,
      authorUserId,
      program: p_program,
      title,
      instructions: p_instructions,
      items: p_items,
      createdAt: world.clock.now(),
      // Until she has set its own: a phone that has just lost its network would leave him without any.
      reminders: replaced.at(-1)?.reminders ?? null,
    });
    const category = 'MONITORING_PLAN';
    world.notifySideOf(p_patient, { category, titleKey: 'notifMonitoringPlan' });
    return id;
  },

  configure_monitoring_reminders(params, caller, { monitoringPlans }) {
    const plan = monitoringPlans.mustGet(params.p_plan);
    caller.mustCareFor(plan.patientId);
    monitoringPlans.update(plan.id, {
      reminders: {
        toleranceMinutes: params.p_tolerance_minutes,
        most: params.p_max_reminders,
        intervalMinutes: params.p_interval_minutes,
        toPatient: params.p_notify_patient,
        toRepresentatives: params.p_notify_representatives,
        toCareTeam: params.p_notify_care_team,
        escalateAfter: params.p_escalate_after,
      },
    });
    return null;
  },

  monitoring_plan_status({ p_patient: patientId }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    const { clock } = world;
    const hoursAhead = hoursAheadFor(tables, patientId);
    const weekAgo = clock.now({ days: -7 });
    const readings = tables.measurements.where(
      (reading) => reading.patientId === patientId && countsForPlans(reading) && reading.measuredAt > weekAgo,
    );
    const hasDied = tables.patients.get(patientId)?.hasDied;
    return tables.monitoringPlans
      .where((plan) => plan.patientId === patientId && !hasDied)
      .reverse()
      .map(({ id, title, authorUserId, instructions, items }) => ({
        id,
        title,
        author: tables.profiles.get(authorUserId)?.fullName ?? null,
        instructions,
        items: items.map(({ type, per_day = null, per_week = null, times = [] }) => ({
          type,
          // Each hour is one to take.
          per_day: per_day === null ? null : Math.max(per_day, times.length),
          per_week,
          done: readings.filter(
            (reading) =>
              reading.type === type &&
              (per_day === null ||
                clock.dayOf(reading.measuredAt, hoursAhead) === clock.today({}, hoursAhead)),
          ).length,
        })),
      }));
  },

  patient_bmi({ p_patient: patientId }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    const weight = newestOf(tables, patientId, 'BODY_WEIGHT');
    const height = newestOf(tables, patientId, 'HEIGHT');
    if (!weight || !height) return { available: false, bmi: null };
    const kilograms = convertMeasurement('BODY_WEIGHT', weight.value, weight.unit, 'kg');
    const metres = convertMeasurement('HEIGHT', height.value, height.unit, 'cm') / 100;
    return { available: true, bmi: Number((kilograms / metres ** 2).toFixed(1)) };
  },
};
