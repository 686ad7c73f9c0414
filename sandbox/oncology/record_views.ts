import type { OncologyRecordProcedures, TreatmentPlanRow } from '../../contract/oncology/record';
import type { Implementation } from '../engine/implementation';
import { mustReadTogether } from '../permissions/record_access';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';
import { treatsCancer } from './network';
import { sideEffectFields } from './side_effects';

const action = 'ONCOLOGY_READ';

/** Tumours, malignant or not yet known: C and D up to 48 in the tenth revision, chapter 2 in the eleventh. */
const isTumour = ({ code, system }: { code: string; system: string }): boolean =>
  system === 'ICD11' ? code.startsWith('2') : /^(C|D[0-3]|D4[0-8])/.test(code);

const nameOf = ({ profiles }: Tables, userId: string): string | null =>
  profiles.get(userId)?.fullName ?? null;

/** Those that go on first, then the latest; the sessions in the order of the calendar. */
function plansOf(tables: Tables, patientId: string): TreatmentPlanRow[] {
  const isRunning = ({ status }: { status: string }) => Number(status === 'ACTIVE');
  return tables.treatmentPlans
    .where((plan) => plan.patientId === patientId)
    .reverse()
    .sort((one, other) => isRunning(other) - isRunning(one))
    .map(({ id, modality, title, description, status, start_on, end_on, authorUserId }) => ({
      id,
      modality,
      title,
      description: description || null,
      status,
      start_on,
      end_on,
      author: nameOf(tables, authorUserId),
      sessions: tables.treatmentSessions
        .where(({ planId }) => planId === id)
        .sort((one, other) => one.scheduled_at.localeCompare(other.scheduled_at))
        .map(({ planId: _plan, place, notes, ...session }) => ({
          ...session,
          place: place || null,
          notes: notes || null,
        })),
    }));
}

export const oncologyRecordViews: Implementation<
  Pick<OncologyRecordProcedures, 'onco_record_view' | 'onco_treatment_view'>
> = {
  onco_record_view({ p_patient: patientId, p_purpose: purpose }, caller, tables, world) {
    mustReadTogether(world, caller, { patientId, action, purpose });
    const isHers = (row: { patientId: string }) => row.patientId === patientId;
    const isValid = (row: { patientId: string; status: string }) => isHers(row) && row.status === 'ACTIVE';
    const diagnoses = tables.clinicalEvents.where((event) => isValid(event) && event.type === 'DIAGNOSIS');
    return {
      details: tables.oncologySheets
        .where(isValid)
        .reverse()
        .map((sheet) => ({
          id: sheet.id,
          cancer_site: sheet.cancerSite,
          histology: sheet.histology || null,
          stage_system: sheet.stageSystem || null,
          stage: sheet.stage || null,
          diagnosed_on: sheet.diagnosedOn,
          notes: sheet.notes || null,
          diagnosis_id: sheet.diagnosisId,
          recorded_by: nameOf(tables, sheet.recordedByUserId),
        })),
      plans: plansOf(tables, patientId),
      assessments: tables.riskAssessments
        .where(isHers)
        .reverse()
        .map(({ title, message, createdAt }) => ({ title, message, created_at: createdAt })),
      diagnoses: diagnoses.flatMap(({ id, label, coding, occurredAt }) =>
        coding && isTumour(coding)
          ? {
              id,
              label,
              code: coding.code,
              code_system: coding.system,
              certainty: coding.isConfirmed ? 'CONFIRMED' : 'SUSPECTED',
              recorded_at: occurredAt,
            }
          : [],
      ),
      uncoded_diagnoses: diagnoses.filter(({ coding }) => !coding).length,
      imaging_orders: tables.labOrders
        .where((order) => isHers(order) && order.category === 'IMAGING' && order.cancelledAt === null)
        .map(({ id, orderedAt }) => ({
          tests: tables.labOrderItems.where(({ orderId }) => orderId === id).map(({ testName }) => testName),
          ordered_at: orderedAt,
        })),
      imaging_documents: tables.medicalDocuments
        .where((document) => isValid(document) && document.type === 'IMAGING')
        .map(({ title, createdAt }) => ({ title, recorded_at: createdAt })),
      specialist_reports: tables.consultationReports.where(isHers).flatMap((report) => {
        const specialtyCode = tables.professionals.get(report.practitionerUserId)?.specialtyCode;
        if (report.signedAt === null || !treatsCancer(specialtyCode)) return [];
        return {
          practitioner: nameOf(tables, report.practitionerUserId) ?? '',
          specialty: specialties.get(specialtyCode ?? '')?.fr ?? null,
          signed_at: report.signedAt,
        };
      }),
    };
  },

  onco_treatment_view({ p_patient: patientId, p_purpose: purpose }, caller, tables, world) {
    mustReadTogether(world, caller, { patientId, action, purpose });
    return {
      plans: plansOf(tables, patientId),
      side_effects: tables.sideEffectReports
        .where((report) => report.patientId === patientId)
        .reverse()
        .map(({ effects, reportedAt, note, alerts }) => ({
          effects,
          reported_at: reportedAt,
          note,
          alerts,
        })),
      effect_fields: [...sideEffectFields],
    };
  },
};
