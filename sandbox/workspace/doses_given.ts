import {
  isOpenDose,
  type NursingProcedures,
  onTimeHours,
  type ScheduledDose,
} from '../../contract/workspace/nursing';
import type { Implementation } from '../engine/implementation';
import { keepDosesCurrent, recordDose } from '../pharmacy/doses';
import { allergiesAgainst } from '../pharmacy/ingredients';
import { birthdayOf } from '../profile/unidentified_record';
import { allergiesOf } from '../record/allergies';

/** What is given at the bed stands in the patient's own treatments: there is one row for each dose. */
export const doseProcedures: Implementation<
  Pick<NursingProcedures, 'patient_dose_schedule' | 'dose_safety_check' | 'administer_dose'>
> = {
  patient_dose_schedule({ p_patient: patientId, p_hours: hours }, caller, tables, world) {
    caller.mustCareFor(patientId);
    keepDosesCurrent(world);
    const [from, to] = [world.clock.now({ hours: -hours }), world.clock.now({ hours })];
    return tables.medicationDoses
      .where((dose) => dose.patientId === patientId && dose.scheduledAt >= from && dose.scheduledAt <= to)
      .sort((one, other) => one.scheduledAt.localeCompare(other.scheduledAt))
      .flatMap(({ id, planId, status, scheduledAt, recordedByUserId, skipReason }): ScheduledDose[] => {
        const plan = tables.medicationPlans.mustGet(planId);
        if (status === 'CANCELLED') return [];
        return [
          {
            dose_id: id,
            status,
            medication: plan.medicationName,
            strength: plan.strength,
            scheduled_at: scheduledAt,
            dose: plan.doseText,
            recorded_by: tables.profiles.get(recordedByUserId)?.fullName ?? null,
            skip_reason: skipReason,
          },
        ];
      });
  },

  dose_safety_check({ p_dose }, caller, tables, world) {
    keepDosesCurrent(world);
    const dose = tables.medicationDoses.mustGet(p_dose);
    const { patientId, planId, scheduledAt } = dose;
    caller.mustCareFor(patientId);
    const plan = tables.medicationPlans.mustGet(planId);
    const patient = tables.patients.mustGet(patientId);
    return {
      patient: { name: patient.fullName, birth_date: birthdayOf(patient) },
      medication: plan.medicationName,
      strength: plan.strength,
      form: plan.form,
      dose: plan.doseText,
      frequency: plan.frequencyText,
      scheduled_at: scheduledAt,
      allergies: allergiesOf(tables, patientId).map(({ substance, reaction }) => ({ substance, reaction })),
      warnings: [
        ...(plan.status === 'ACTIVE' ? [] : ['PLAN_NOT_ACTIVE' as const]),
        ...(isOpenDose(dose.status) ? [] : ['ALREADY_RECORDED' as const]),
        ...(scheduledAt > world.clock.now({ hours: onTimeHours }) ? ['TOO_EARLY' as const] : []),
      ],
      allergy_match: allergiesAgainst(tables, patientId, plan.medicationName).length > 0,
    };
  },

  administer_dose({ p_dose, p_given: isTaken, p_at: at, p_reason: reason }, caller, tables, world) {
    caller.mustCareFor(tables.medicationDoses.mustGet(p_dose).patientId);
    recordDose(world, caller.mustBeSignedIn(), p_dose, { isTaken, at, reason });
    return null;
  },
};
