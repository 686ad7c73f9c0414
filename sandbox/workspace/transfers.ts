import type { WardProcedures } from '../../contract/workspace/ward';
import type { WorklistRow } from '../../contract/workspace/worklist';
import type { Department } from '../account/provider_tables';
import { answerTransfer, receptionOf, staffedDepartment } from '../emergency/hand_over';
import { staffOf } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { openUnidentifiedRecord } from '../profile/unidentified_record';
import type { Tables } from '../tables';
import { admitPatient, endStay, moveFreeBeds, moveStay } from './admissions';
import { alertsFor, isGrave } from './alerts';
import { joinCare } from './join_care';
import type { TransferRequest } from './tables';

const mayDecide = (caller: Caller, world: World, transfer: Readonly<TransferRequest>): boolean =>
  caller.isVerifiedProfessional() &&
  receptionOf(world, transfer.toOrganisationId, transfer.toDepartmentId).includes(caller.userId ?? '');

export const transferItems = (caller: Caller, tables: Tables, world: World): WorklistRow[] =>
  tables.transferRequests
    .where((transfer) => transfer.status === 'REQUESTED' && mayDecide(caller, world, transfer))
    .map(({ id, toDepartmentId, createdAt }) => ({
      kind: 'TRANSFER_REQUEST',
      item_id: id,
      // Nobody is named before she is admitted.
      patient_id: null,
      patient_label: null,
      // Somebody from an emergency is on her way already.
      severity: tables.emergencies.get(id) ? 'CRITICAL' : 'URGENT',
      created_at: createdAt,
      detail: { to_department: staffedDepartment(world, toDepartmentId) },
    }));

/** Nobody lies in two hospitals: a stay elsewhere ends with it, and one in the same house goes on. */
function takeOver(world: World, patientId: string, reason: string, department: Department): string {
  const { tables } = world;
  const present = tables.admissions.where(
    (stay) => stay.patientId === patientId && stay.dischargedAt === null,
  );
  const here = present.find(
    ({ departmentId }) => tables.departments.get(departmentId)?.organisationId === department.organisationId,
  );
  const { legalName } = tables.organisations.mustGet(department.organisationId);
  for (const { id } of present) {
    if (id === here?.id) continue;
    const event = `Transfert vers ${legalName} : ${reason}`;
    endStay(world, id, { status: 'TRANSFERRED', note: event, event, userId: null });
  }
  if (here) {
    moveStay(world, here.id, department.id);
    return here.id;
  }
  const { id } = admitPatient(world, { patientId, departmentId: department.id, reason });
  moveFreeBeds(tables, department.id, -1);
  return id;
}

/** Whoever takes a patient in answers for her until others join, and hears at once what is dangerous. */
function answerFor(world: World, caller: Caller, stayId: string): void {
  const userId = caller.mustBeSignedIn();
  const { patientId, departmentId } = world.tables.admissions.mustGet(stayId);
  if (!staffOf(world, departmentId).includes(userId)) return;
  joinCare(world, stayId, userId);
  const isInDanger = alertsFor(caller, world).some(
    (alert) => alert.patient_id === patientId && isGrave(alert),
  );
  if (!isInDanger) return;
  world.notifyOf(patientId, userId, {
    category: 'CLINICAL_ALERT',
    titleKey: 'notifClinicalAlert',
    priority: 'urgent',
  });
}

/** Whose stay was planned is known by that name; who comes from an emergency may have none. */
const expectedAs = ({ emergencies, plannedAdmissions }: Tables, id: string): string | undefined =>
  emergencies.get(id) ? undefined : plannedAdmissions.get(id)?.patientLabel;

/** The bed that was reserved for somebody is hers. Where another department has taken her, or none could, it is free. */
function endKeptBed(
  { tables, clock }: World,
  plannedId: string,
  taken?: { by: string; patientId: string },
): void {
  const planned = tables.plannedAdmissions.get(plannedId);
  if (!planned?.bedId) return;
  const stay = tables.admissions.find(
    ({ patientId, dischargedAt }) => patientId === taken?.patientId && dischargedAt === null,
  );
  if (stay && planned.departmentId === taken?.by) tables.admissions.update(stay.id, { bedId: planned.bedId });
  tables.beds.update(planned.bedId, { state: 'AVAILABLE', note: null, since: clock.now() });
  tables.plannedAdmissions.update(plannedId, { bedId: null });
}

export const transferProcedures: Implementation<Pick<WardProcedures, 'transfer_brief' | 'decide_transfer'>> =
  {
    transfer_brief({ p_transfer }, caller, tables, world) {
      const transfer = tables.transferRequests.mustGet(p_transfer);
      caller.must(mayDecide(caller, world, transfer));
      const { reason, patientId } = transfer;
      if (!patientId) return { reason, patient_age_years: null, patient_sex: null };
      const { sex, dateOfBirth } = tables.patients.mustGet(patientId);
      return { reason, patient_age_years: world.clock.ageOf(dateOfBirth), patient_sex: sex };
    },

    decide_transfer(params, caller, tables, world) {
      const { p_transfer, p_accept } = params;
      const transfer = tables.transferRequests.mustGet(p_transfer);
      caller.must(mayDecide(caller, world, transfer));
      const note = params.p_note?.trim() || null;
      const status = p_accept ? 'ACCEPTED' : 'REJECTED';
      if (transfer.status !== 'REQUESTED') {
        // The first answer was lost on its way; a patient whom two wards want lies in one of them.
        const isSameWard = !p_accept || transfer.admittedTo === params.p_department;
        if (transfer.status === status && transfer.note === note && isSameWard) {
          // Two who take her in at the same moment both answer for her.
          const stay = tables.admissions.get(transfer.stayId);
          const isOnWard = stay?.dischargedAt === null;
          if (isOnWard && !stay.careUserIds.includes(caller.mustBeSignedIn()))
            answerFor(world, caller, stay.id);
          return null;
        }
        throw new Refusal('ALREADY_DECIDED', 409);
      }
      if (p_accept) {
        const department = tables.departments.mustGet(params.p_department ?? '');
        caller.must(department.organisationId === transfer.toOrganisationId);
        const patientId =
          transfer.patientId ??
          openUnidentifiedRecord(tables, world.clock.now(), expectedAs(tables, p_transfer)).id;
        const stayId = takeOver(world, patientId, transfer.reason, department);
        answerFor(world, caller, stayId);
        tables.transferRequests.update(p_transfer, { admittedTo: department.id, stayId });
        endKeptBed(world, p_transfer, { by: department.id, patientId });
        world.notifySideOf(patientId, {
          category: 'HOSPITAL_ADMISSION',
          titleKey: 'notifHospitalAdmission',
        });
      } else if (!note) {
        throw new Refusal('REASON_REQUIRED');
      } else endKeptBed(world, p_transfer);
      // Whoever comes from an emergency stands among the planned stays too.
      if (tables.plannedAdmissions.get(p_transfer)) {
        const outcome = p_accept ? 'ADMITTED' : 'CANCELLED';
        tables.plannedAdmissions.update(p_transfer, {
          status: outcome,
          statusReason: note,
          ...(p_accept && params.p_department && { departmentId: params.p_department }),
        });
      }
      answerTransfer(world, p_transfer, status, note);
      return null;
    },
  };
