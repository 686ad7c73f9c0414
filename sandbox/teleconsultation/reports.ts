/*
 * Lists a patient's completed appointments, newest first, for a caller who may act or care for
 * that patient; the access check comes before any table is read. An appointment whose practitioner
 * has no profile stays in the list with a null name.
 */
import type { ReportProcedures } from '../../contract/teleconsultation/reports';
import type { Implementation } from '../engine/implementation';

export const reportProcedures: Implementation<ReportProcedures> = {
  patient_consultations({ p_patient }, caller, tables) {
    caller.mustActOrCareFor(p_patient);
    return tables.appointments
      .where(({ patientId, status }) => patientId === p_patient && status === 'completed')
      .sort((one, other) => other.startsAt.localeCompare(one.startsAt))
      .map(({ startsAt, mode, practitionerUserId }) => ({
        date: startsAt,
        mode,
        practitioner: tables.profiles.get(practitionerUserId)?.fullName ?? null,
        duration_s: null,
        transcribed: false,
        transcript_id: null,
        report_id: null,
      }));
  },
};
