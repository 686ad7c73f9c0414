import type { MyMedicineProcedures, MyMedicineTables } from '../../contract/pharmacy/my_medicines';
import { isOpenDose } from '../../contract/workspace/nursing';
import { shortestNote } from '../../contract/written_texts';
import type { Implementation, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { hoursAheadFor } from '../geo/local_time';
import { mustSeeMonitoring } from '../measurements/monitoring';
import { isInHospital, wasInHospital } from '../permissions/care_of_stays';
import { isTakenNow } from '../record/running_treatment';
import type { Tables } from '../tables';
import { keepDosesCurrent, recordDose } from './doses';
import type { MedicationDose } from './tables';

const isTaken = ({ status }: MedicationDose): boolean => status === 'TAKEN' || status === 'TAKEN_LATE';

export const myMedicineProcedures: Implementation<MyMedicineProcedures> = {
  record_dose(sent, caller, tables, world) {
    caller.mustActFor(tables.medicationDoses.mustGet(sent.p_dose).patientId);
    const outcome = {
      isTaken: sent.p_taken,
      at: sent.p_taken_at,
      reason: sent.p_skip_reason,
      clientEventId: sent.p_client_event_id,
    };
    return recordDose(world, caller.mustBeSignedIn(), sent.p_dose, outcome).status;
  },

  report_adverse_event(sent, caller, tables, world) {
    const { p_patient: patientId, p_severity: severity, p_plan: planId } = sent;
    const plan = planId === null ? null : tables.medicationPlans.mustGet(planId);
    caller.must(caller.actsFor(patientId) && (plan === null || plan.patientId === patientId));
    const description = sent.p_description.trim();
    if (description.length < shortestNote) throw new Refusal('SYMPTOMS_REQUIRED');

    const isSevere = severity === 'SEVERE';
    const isInterrupted = isSevere && plan?.status === 'ACTIVE';
    const answer = {
      advice_key: isSevere ? 'adviceAdverseSevere' : 'adviceAdverseReported',
      treatment_changed: isInterrupted,
    };
    // The answer to the first try was lost.
    const hasArrived = tables.adverseEvents.find(
      (event) =>
        event.patientId === patientId &&
        event.planId === planId &&
        event.severity === severity &&
        event.description === description &&
        event.reportedAt > world.clock.now({ hours: -1 }),
    );
    if (hasArrived) return answer;
    tables.adverseEvents.insert({
      patientId,
      planId,
      description,
      severity,
      reportedAt: world.clock.now(),
      reviewedByUserId: null,
      review: null,
    });
    if (isInterrupted) {
      tables.medicationPlans.update(plan.id, { status: 'INTERRUPTION_REPORTED' });
      const category = 'TREATMENT_STOPPED';
      world.notifyCareTeam(patientId, 'PRESCRIPTIONS', { category, titleKey: 'notifTreatmentInterruption' });
      // Her father mustn't give it to her tonight.
      const userId = caller.mustBeSignedIn();
      world.notifyGuardians(patientId, { category, titleKey: 'notifTreatmentStopped' }, userId);
    }
    world.notifyCareTeam(patientId, 'PRESCRIPTIONS', {
      category: 'ADVERSE_EVENT',
      titleKey: 'notifAdverseEventReported',
      priority: isSevere ? 'urgent' : 'normal',
    });
    return answer;
  },

  patient_adherence_board({ p_patient: patientId, p_days }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEDICATION_ADHERENCE');
    keepDosesCurrent(world);
    const { clock } = world;
    const hoursAhead = hoursAheadFor(tables, patientId);
    const [dayBefore, today] = [clock.today({ days: -p_days }, hoursAhead), clock.today({}, hoursAhead)];
    return tables.medicationPlans
      .where((plan) => plan.patientId === patientId)
      .flatMap((plan) => {
        const doses = tables.medicationDoses
          .where(({ planId, status }) => planId === plan.id && status !== 'CANCELLED')
          .filter(({ scheduledAt }) => {
            const day = clock.dayOf(scheduledAt, hoursAhead);
            return day > dayBefore && day <= today;
          })
          .sort((one, other) => one.scheduledAt.localeCompare(other.scheduledAt));
        if (doses.length === 0 && !isTakenNow(plan)) return [];
        return [
          {
            medication: plan.medicationName,
            strength: plan.strength,
            dose: plan.doseText,
            taken: doses.filter(isTaken).length,
            missed: doses.filter(({ status }) => status === 'MISSED' || status === 'SKIPPED').length,
            // Six a day don't fit on the board: the latest days tell how she is doing.
            doses: doses.slice(-28).map(({ scheduledAt, status }) => ({ at: scheduledAt, status })),
          },
        ];
      });
  },
};

/**
 * In a hospital the nurses give what is prescribed. What nobody has noted at the bed may have been given all the same, so
 * it isn't asked of the patient once she is at home again either.
 */
const isForNurses = (tables: Tables, { patientId, status, scheduledAt }: MedicationDose): boolean =>
  isOpenDose(status) && (isInHospital(tables, patientId) || wasInHospital(tables, patientId, scheduledAt));

export const myMedicineViews: Views<MyMedicineTables> = {
  medication_plans(caller, tables, world) {
    keepDosesCurrent(world);
    return tables.medicationPlans
      .where(({ patientId }) => caller.actsFor(patientId))
      .map((plan) => ({
        id: plan.id,
        patient_id: plan.patientId,
        medication_name: plan.medicationName,
        strength: plan.strength,
        dose_text: plan.doseText,
        source: plan.source,
        status: plan.status,
        start_date: plan.startDate,
        end_date: plan.endDate,
        reminder_times: isInHospital(tables, plan.patientId)
          ? []
          : plan.reminderTimes.map((time) => `${time}:00`),
        created_at: plan.createdAt,
      }));
  },

  medication_doses(caller, tables, world) {
    keepDosesCurrent(world);
    return tables.medicationDoses
      .where((dose) => caller.actsFor(dose.patientId) && !isForNurses(tables, dose))
      .map((dose) => ({
        id: dose.id,
        plan_id: dose.planId,
        patient_id: dose.patientId,
        scheduled_at: dose.scheduledAt,
        status: dose.status,
      }));
  },
};
