import type { PlannedAdmissionOutcome, StayProcedures } from '../../contract/facility/stays';
import { shortestText } from '../../contract/written_texts';
import { announceArrival, answerTransfer } from '../emergency/hand_over';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { endReservation } from './beds';
import { bedName } from './stays';

const outcomes: PlannedAdmissionOutcome['status'][] = ['ADMITTED', 'NO_SHOW', 'CANCELLED'];

export const plannedAt = ({ plannedAdmissions, departments }: Tables, organisationId: string) =>
  plannedAdmissions.where(
    ({ departmentId }) => departments.get(departmentId)?.organisationId === organisationId,
  );

export const plannedAdmissionProcedures: Implementation<
  Pick<StayProcedures, 'facility_planned_admissions' | 'save_planned_admission'>
> = {
  facility_planned_admissions({ p_org, p_from }, caller, tables, { clock }) {
    caller.mustManage(p_org);
    return plannedAt(tables, p_org)
      .filter(({ plannedFor }) => clock.dayOf(plannedFor) >= p_from)
      .sort((one, other) => one.plannedFor.localeCompare(other.plannedFor))
      .map((planned) => ({
        id: planned.id,
        patient_label: planned.patientLabel,
        department: tables.departments.mustGet(planned.departmentId).name,
        planned_for: planned.plannedFor,
        status: planned.status,
        bed: bedName(tables, planned.bedId),
        status_reason: planned.statusReason,
      }));
  },

  save_planned_admission({ p_org, p_id, p }, caller, tables, world) {
    const { clock } = world;
    caller.mustManage(p_org);
    if (p_id === null) {
      const department = tables.departments.mustGet(p.department_id);
      caller.must(department.organisationId === p_org);
      const patientLabel = p.patient_label.trim();
      if (patientLabel.length < shortestText) throw new Refusal('INVALID_NAME');
      if (Number.isNaN(Date.parse(p.planned_for))) throw new Refusal('FIELDS_MISSING');
      tables.plannedAdmissions.insert({
        departmentId: department.id,
        patientLabel,
        plannedFor: p.planned_for,
        adminNote: p.admin_note.trim() || null,
        bedId: null,
        status: 'PLANNED',
        statusReason: null,
        createdAt: clock.now(),
      });
      return null;
    }
    const planned = plannedAt(tables, p_org).find(({ id }) => id === p_id);
    caller.must(planned !== undefined);
    if (!outcomes.includes(p.status)) throw new Refusal('INVALID_TYPE');
    const statusReason = p.status_reason?.trim() || null;
    if (p.status === 'CANCELLED' && (statusReason?.length ?? 0) < shortestText) {
      throw new Refusal('REASON_REQUIRED');
    }
    if (planned?.status !== 'PLANNED') {
      // The first answer was lost on its way.
      if (planned?.status === p.status && planned.statusReason === statusReason) return null;
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    tables.plannedAdmissions.update(p_id, { status: p.status, statusReason });
    // Somebody from an emergency is with a responder, who must hear that there is no place, or that she never came.
    if (p.status !== 'ADMITTED' && tables.transferRequests.get(p_id)?.status === 'REQUESTED') {
      answerTransfer(world, p_id, 'REJECTED', statusReason);
    }
    if (p.status === 'ADMITTED' && !tables.transferRequests.get(p_id)) {
      announceArrival(world, p_id, caller.mustBeSignedIn());
    }
    // Whoever has come still needs it, until her stay gets a bed.
    if (p.status !== 'ADMITTED' && planned.bedId !== null) {
      endReservation(tables, planned.bedId);
      tables.beds.update(planned.bedId, { state: 'AVAILABLE', note: null, since: clock.now() });
    }
    return null;
  },
};
