import { convertMeasurement } from '../../contract/measurements/measurement_types';
import type { MeasurementProcedures } from '../../contract/measurements/readings';
import type { PrivacyScope } from '../../contract/privacy';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { mustReadTogether } from '../permissions/record_access';
import { openAlertsOf, readingOf } from './alerts';
import { countedReadings } from './counted_readings';
import { keepMissedReadingsCurrent } from './missed_readings';

type Monitoring = Omit<MeasurementProcedures, 'record_measurements' | 'generate_monitoring_report'>;

export const mustSeeMonitoring = (
  world: World,
  caller: Caller,
  patientId: string,
  scope: PrivacyScope,
): void => mustReadTogether(world, caller, { patientId, action: 'MONITORING_READ' }, scope);

export const within =
  (from: string, to: string) =>
  (instant: string): boolean =>
    Date.parse(instant) >= Date.parse(from) && Date.parse(instant) <= Date.parse(to);

const average = (values: number[]): number | null =>
  values.length === 0
    ? null
    : Math.round((values.reduce((sum, value) => sum + value, 0) / values.length) * 10) / 10;

function summaryOf(world: World, patientId: string, type: string, isWithin: (instant: string) => boolean) {
  const { tables } = world;
  const readings = countedReadings(world, patientId, isWithin).filter((reading) => reading.type === type);
  // Between two meters the unit may have changed.
  const unit = readings[0]?.unit ?? null;
  const values = readings.map((reading) =>
    unit === null ? reading.value : convertMeasurement(type, reading.value, reading.unit, unit),
  );
  return {
    type,
    count: values.length,
    min: values.length > 0 ? Math.min(...values) : null,
    avg: average(values),
    max: values.length > 0 ? Math.max(...values) : null,
    unit,
    open_alerts: openAlertsOf(tables, patientId).filter((alert) => readingOf(tables, alert).type === type)
      .length,
  };
}

const taken = ['TAKEN', 'TAKEN_LATE'];
const due = [...taken, 'SKIPPED', 'MISSED'];

export const monitoringProcedures: Implementation<Monitoring> = {
  measurement_summary({ p_patient: patientId, p_type, p_from, p_to }, caller, _tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    return summaryOf(world, patientId, p_type, within(p_from, p_to));
  },

  adherence_summary({ p_patient: patientId, p_from, p_to }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEDICATION_ADHERENCE');
    const isWithin = within(p_from, p_to);
    const plans = tables.medicationPlans.where(
      (plan) => plan.patientId === patientId && plan.status === 'ACTIVE',
    );
    return {
      plans: plans.map((plan) => {
        const doses = tables.medicationDoses
          .where((dose) => dose.planId === plan.id && isWithin(dose.scheduledAt))
          .map(({ status }) => status)
          .filter((status) => due.includes(status));
        const share = doses.filter((status) => taken.includes(status)).length / doses.length;
        return {
          medication: plan.medicationName,
          adherence_rate: doses.length > 0 ? Math.round(share * 100) : null,
          missed: doses.filter((status) => status === 'MISSED').length,
        };
      }),
    };
  },

  patient_measurement_alerts({ p_patient: patientId }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    return openAlertsOf(tables, patientId).map((alert) => {
      const { type, value, secondaryValue, unit } = readingOf(tables, alert);
      return {
        severity: alert.severity,
        type,
        value,
        value_secondary: secondaryValue,
        unit,
        raised_at: alert.raisedAt,
      };
    });
  },

  monitoring_notification_log({ p_patient: patientId, p_days }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    keepMissedReadingsCurrent(world);
    const since = world.clock.now({ days: -p_days });
    const missed = tables.missedReadings
      .where((reading) => reading.patientId === patientId && reading.dueAt >= since)
      .sort((one, other) => other.dueAt.localeCompare(one.dueAt));
    return {
      missed: missed.map(({ type, status, dueAt, reminders }) => ({
        type,
        status,
        due_at: dueAt,
        reminders_sent: reminders.length,
      })),
      notifications: missed.flatMap(({ reminders }) =>
        reminders.map((deliveries) => ({ deliveries: deliveries.map((status) => ({ status })) })),
      ),
    };
  },
};
