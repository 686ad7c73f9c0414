import {
  type OncologyRecordProcedures,
  treatmentModalities,
  treatmentPlanStatuses,
  treatmentSessionStatuses,
} from '../../contract/oncology/record';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';

/** A doctor of the patient's care team; answers who she is. */
function mustTreat(caller: Caller, { professionals }: Tables, patientId: string): string {
  caller.mustCareFor(patientId);
  caller.must(professionals.get(caller.userId)?.profession === 'DOCTOR');
  return caller.mustBeSignedIn();
}

function mustBeWritten(text: string): void {
  if (!text.trim()) throw new Refusal('FIELDS_MISSING');
}

function mustBeOneOf(known: readonly string[], value: string): void {
  if (!known.includes(value)) throw new Refusal('INVALID_TYPE');
}

/** Nobody is expected any more for a treatment that was stopped. */
function cancelSessionsAhead({ treatmentSessions }: Tables, planId: string, now: string): void {
  const ahead = treatmentSessions.where(
    (session) => session.planId === planId && session.status === 'SCHEDULED' && session.scheduled_at > now,
  );
  for (const { id } of ahead) treatmentSessions.update(id, { status: 'CANCELLED' });
}

export const oncologyRecordForms: Implementation<
  Pick<OncologyRecordProcedures, 'onco_diagnosis_save' | 'onco_plan_save' | 'onco_session_save'>
> = {
  onco_diagnosis_save({ p_patient: patientId, p_id, p }, caller, tables, { clock }) {
    const recordedByUserId = mustTreat(caller, tables, patientId);
    const before = p_id === null ? null : tables.oncologySheets.mustGet(p_id);
    caller.must(before === null || before.patientId === patientId);
    if (before?.status === 'ENTERED_IN_ERROR') {
      // Taken back twice is taken back; whoever goes on writing has to hear of it.
      if (p.entered_in_error) return null;
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    if (!p.entered_in_error) mustBeWritten(p.cancer_site);
    if (p.diagnosed_on && p.diagnosed_on > clock.latestToday()) {
      throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    }
    caller.must(
      p.diagnosis_id === null || tables.clinicalEvents.mustGet(p.diagnosis_id).patientId === patientId,
    );
    const sheet = {
      patientId,
      status: p.entered_in_error ? 'ENTERED_IN_ERROR' : 'ACTIVE',
      cancerSite: p.cancer_site,
      histology: p.histology,
      stageSystem: p.stage_system,
      stage: p.stage,
      notes: p.notes,
      diagnosedOn: p.diagnosed_on,
      diagnosisId: p.diagnosis_id,
      recordedByUserId,
    } as const;
    if (before) tables.oncologySheets.update(before.id, sheet);
    else tables.oncologySheets.insert({ ...sheet, createdAt: clock.now() });
    return null;
  },

  onco_plan_save({ p_patient: patientId, p_id, p }, caller, tables, { clock }) {
    const authorUserId = mustTreat(caller, tables, patientId);
    const before = p_id === null ? null : tables.treatmentPlans.mustGet(p_id);
    caller.must(before === null || before.patientId === patientId);
    mustBeWritten(p.title);
    mustBeOneOf(treatmentModalities, p.modality);
    mustBeOneOf(treatmentPlanStatuses, p.status);
    const { modality, title, description, status, start_on, end_on } = p;
    const plan = { modality, title, description, status, start_on, end_on, authorUserId };
    if (before) {
      tables.treatmentPlans.update(before.id, plan);
      if (status === 'STOPPED' && before.status !== 'STOPPED')
        cancelSessionsAhead(tables, before.id, clock.now());
    } else tables.treatmentPlans.insert({ ...plan, patientId, createdAt: clock.now() });
    return null;
  },

  onco_session_save({ p_plan: planId, p_id, p }, caller, tables) {
    mustTreat(caller, tables, tables.treatmentPlans.mustGet(planId).patientId);
    const before = p_id === null ? null : tables.treatmentSessions.mustGet(p_id);
    caller.must(before === null || before.planId === planId);
    mustBeOneOf(treatmentSessionStatuses, p.status);
    if (Number.isNaN(Date.parse(p.scheduled_at))) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    const { scheduled_at, place, notes, status } = p;
    const session = { scheduled_at, place, notes, status };
    if (before) tables.treatmentSessions.update(before.id, session);
    else tables.treatmentSessions.insert({ ...session, planId });
    return null;
  },
};
