import { staffOf } from '../engine/at_work';
import type { World } from '../engine/world';
import { keepRecordsOpen } from '../laboratory/critical_results';
import { endCareOfStay, sharingBed, withNewborns } from '../permissions/care_of_stays';
import { handOverTasks } from '../permissions/hand_over_tasks';
import { endWardTreatments } from '../pharmacy/sales';
import { writeEvent } from '../record/clinical_events';
import type { Admission } from './tables';

type NewAdmission = Pick<Admission, 'patientId' | 'departmentId' | 'reason'> &
  Partial<Pick<Admission, 'id' | 'admittedAt'>>;

/** The patient lies in a bed of the department from now on, and her record says so. */
export function admitPatient(world: World, { admittedAt = world.clock.now(), ...stay }: NewAdmission) {
  const { tables } = world;
  const admission = tables.admissions.insert({
    ...stay,
    admittedAt,
    status: 'ADMITTED',
    dischargedAt: null,
    bedId: null,
    dischargePlannedOn: null,
    closure: null,
    dischargeNote: null,
    careUserIds: [],
  });
  const department = tables.departments.mustGet(stay.departmentId);
  tables.hospitalStays.insert({
    id: admission.id,
    patientId: stay.patientId,
    facilityName: tables.organisations.mustGet(department.organisationId).legalName,
    reason: stay.reason,
    admittedAt,
    dischargedAt: null,
    source: 'CLINICIAN',
    status: 'ACTIVE',
    enteredByUserId: null,
    createdAt: admittedAt,
  });
  return admission;
}

/** One bed more or less is free since the department has counted them. */
export function moveFreeBeds({ bedDeclarations }: World['tables'], departmentId: string, beds: number): void {
  const declared = bedDeclarations.get(departmentId);
  if (!declared) return;
  const freeBeds = Math.min(Math.max(declared.freeBeds + beds, 0), declared.totalBeds);
  bedDeclarations.update(departmentId, { freeBeds });
}

/** A child who lay with the mother stays on the ward when she leaves it, in the care of the same people. */
export function keepNewborns(
  world: World,
  { patientId: motherId, departmentId, careUserIds }: Admission,
  stays: (childId: string) => boolean = () => true,
): void {
  const { tables } = world;
  for (const patientId of sharingBed(tables, motherId)) {
    const { hasDied } = tables.patients.mustGet(patientId);
    if (patientId === motherId || hasDied || !stays(patientId)) continue;
    const { id } = admitPatient(world, {
      patientId,
      departmentId,
      reason: 'Né pendant le séjour de sa mère',
    });
    tables.admissions.update(id, { careUserIds });
    moveFreeBeds(tables, departmentId, -1);
  }
}

interface Ending {
  status: Exclude<Admission['status'], 'ADMITTED'>;
  note: string;
  /** What the record says of it. */
  event: string;
  /** Whoever has decided it; nobody here for a patient who is taken over elsewhere. */
  userId: string | null;
}

/** The patient has gone: her bed is free, and the record closed to those who were let in for the stay alone. */
export function endStay(world: World, id: string, { status, note, event, userId }: Ending): void {
  const { tables, clock } = world;
  leaveBed(world, id);
  const dischargedAt = clock.now();
  const stay = tables.admissions.update(id, { status, dischargedAt, dischargeNote: note });
  tables.hospitalStays.update(id, { dischargedAt });
  writeEvent(world, {
    patientId: stay.patientId,
    type: 'ENCOUNTER',
    label: event,
    occurredAt: dischargedAt,
    userId,
  });
  moveFreeBeds(tables, stay.departmentId, 1);
  endCareOfStay(world, stay);
  keepRecordsOpen(world);
  // Another hospital goes on with what was prescribed here, until it prescribes otherwise.
  if (status === 'TRANSFERRED') return;
  for (const patientId of withNewborns(tables, stay.patientId)) endWardTreatments(world, patientId);
}

/** The stay goes on in another department of the facility, which gives the patient a bed of its own and does what is planned. */
export function moveStay(world: World, id: string, departmentId: string): void {
  const { tables } = world;
  const { departmentId: from, bedId } = tables.admissions.mustGet(id);
  if (from === departmentId) return;
  // Whoever lies in one of its beds already stays there.
  const room = tables.rooms.get(tables.beds.get(bedId)?.roomId);
  if (room?.departmentId !== departmentId) leaveBed(world, id);
  const { patientId } = tables.admissions.update(id, { departmentId });
  moveFreeBeds(tables, from, 1);
  moveFreeBeds(tables, departmentId, -1);
  // Where nobody works, nobody would read them.
  if (staffOf(world, departmentId).length === 0) return;
  const tasks = tables.careTasks.where(
    (task) => task.patientId === patientId && task.assignedDepartmentId === from && task.status === 'PLANNED',
  );
  handOverTasks(
    world,
    tasks.map((task) => ({ id: task.id, departmentId })),
  );
}

export function leaveBed({ tables, clock }: World, stayId: string): void {
  const { bedId } = tables.admissions.mustGet(stayId);
  if (bedId === null) return;
  tables.admissions.update(stayId, { bedId: null });
  tables.beds.update(bedId, { state: 'AVAILABLE', note: null, since: clock.now() });
}
