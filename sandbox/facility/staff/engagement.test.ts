/*
 * Checks how access to wards and patients follows the days and the status of staff declarations.
 * Each test sows a fresh world, sets up a situation by writing to the tables directly, and lets
 * time pass with a clock that the tests move themselves. What is expected is read through the
 * functions that other parts use, such as departmentsOf, careTeamOf and receptionOf, and through
 * the notifications that the manager has received.
 */
import { beforeEach, expect, test } from 'vitest';
import { seedUserId } from '../../account/seeds';
import { exportContent } from '../../activity_reports/export_content';
import { receptionOf } from '../../emergency/hand_over';
import { departmentsOf, staffOf } from '../../engine/at_work';
import { Clock } from '../../engine/clock';
import { seedId } from '../../engine/seed_id';
import { FileStore } from '../../engine/storage/file_store';
import { World } from '../../engine/world';
import * as everything from '../../everything';
import { stayPurpose } from '../../permissions/care_of_stays';
import { letIntoRecord } from '../../permissions/care_relations';
import { leaveWork } from '../../permissions/leave_work';
import { createTables } from '../../tables';
import { moveStay } from '../../workspace/admissions';
import { secondNurseId } from '../../workspace/nursing_seeds';
import { seedHospitalId, seedWardId, wardDoctorId, wardPatientId } from '../../workspace/ward_seeds';
import { staffFigures } from './figures';
import { seedDeclarationId } from './seeds';

const maternity = seedId(`department ${seedHospitalId} MATERNITY`);
const manager = seedUserId('HOSPITAL');

let now: number;
let world: World;
// The clock reads the variable now at each call, so changing it moves the time of the whole world.
// A new world for each test keeps days that have passed from reaching the next one.
beforeEach(() => {
  now = Date.parse('2026-03-02T10:00:00Z');
  const tables = createTables();
  world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  everything.sowSeeds(world);
});

/**
 * Moves the clock by whole days and then lets the world catch up once. pass(0) leaves the time
 * alone and only does the catching up, which is how changes written straight to the tables take
 * effect.
 */
function pass(days: number): void {
  now += days * 86_400_000;
  everything.goOn(world);
}

test('an engagement closes a week after its last day, wherever her patients lie by then, and opens when it is renewed', () => {
  const { tables, clock } = world;
  const patientId = wardPatientId('Irène');
  const stay = tables.admissions.find((each) => each.patientId === patientId);
  const since = clock.now();
  // She gets access to the record and a place in the care team, and then the stay moves to another
  // department. Her access must end with her engagement even though the patient no longer lies in
  // her ward.
  letIntoRecord(world, { patientId, userId: secondNurseId, role: 'NURSE', since, purpose: stayPurpose });
  const careUserIds = [...(stay?.careUserIds ?? []), secondNurseId];
  tables.admissions.update(stay?.id ?? '', { careUserIds });
  moveStay(world, stay?.id ?? '', maternity);
  // An existing task serves as a pattern, so that only the fields that matter here are set. The
  // undefined id keeps the copy from taking over the id of the original.
  const [known] = tables.careTasks.all();
  if (!known) throw new Error('There is no task to copy');
  const asked = { assignedUserId: secondNurseId, assignedDepartmentId: null, createdByUserId: wardDoctorId };
  const task = tables.careTasks.insert({
    ...known,
    ...asked,
    id: undefined,
    patientId: null,
    status: 'PLANNED',
  });
  const caresFor = () => world.careTeamOf(patientId, 'MEDICAL_RECORDS').includes(secondNurseId);
  const renewals = () =>
    tables.notifications.where((line) => line.userId === manager && line.titleKey === 'notifStaffRenewal');

  // Her last day is in 25 days.
  pass(32);
  expect(departmentsOf(world, secondNurseId)).toEqual([seedWardId]);
  expect(caresFor()).toBe(true);
  expect(renewals()).toHaveLength(1);
  pass(1);
  expect(departmentsOf(world, secondNurseId)).toEqual([]);
  expect(caresFor()).toBe(false);
  // Her open task goes back to the ward where she worked, not to the department where the patient
  // lies now.
  expect(tables.careTasks.get(task.id)).toMatchObject({
    assignedUserId: null,
    assignedDepartmentId: seedWardId,
  });
  // The second message is about the end that has come; the first was about the end drawing near.
  expect(renewals()).toHaveLength(2);
  expect(staffFigures(world, seedHospitalId).renewals_30).toBe(1);

  // keepAccessCurrent ends an affiliation only for a declaration that is ENDED or REJECTED. This
  // one stayed APPROVED, so a later last day is enough to open the ward again.
  tables.staffDeclarations.update(seedDeclarationId('Clarisse'), { ends_on: clock.today({ days: 90 }) });
  pass(0);
  expect(departmentsOf(world, secondNurseId)).toEqual([seedWardId]);
});

test('a head works in the service that she leads, and leads none once she has left', () => {
  const { tables } = world;
  const doctor = seedUserId('DOCTOR');
  expect(receptionOf(world, seedHospitalId, seedWardId)).toContain(doctor);
  expect(departmentsOf(world, doctor)).toContain(seedWardId);
  const work = tables.affiliations.find((each) => each.userId === doctor);
  if (!work) throw new Error('He works nowhere');
  // The status is written first, and leaveWork then clears up what hung on the work, here the
  // place as head of the ward.
  tables.affiliations.update(work.id, { status: 'ENDED' });
  leaveWork(world, work);
  expect(receptionOf(world, seedHospitalId, seedWardId)).not.toContain(doctor);
  expect(tables.departments.get(seedWardId)?.headUserId).toBeNull();
  // With everybody moved to maternity the ward has no staff of its own, and its reception must
  // still reach somebody: the second nurse, who now belongs to maternity.
  const others = tables.affiliations.where((each) => each.departmentId === seedWardId);
  for (const { id } of others) tables.affiliations.update(id, { departmentId: maternity });
  expect(staffOf(world, seedWardId)).toEqual([]);
  expect(receptionOf(world, seedHospitalId, seedWardId)).toContain(secondNurseId);
});

test('whoever worked there before keeps her ward until the first day of what has been agreed since', () => {
  const { tables, clock } = world;
  const nurse = seedUserId('NURSE');
  const work = tables.affiliations.find((each) => each.userId === nurse && each.departmentId === seedWardId);
  // The declaration points to work that she already had and that does not belong to it. Until its
  // first day, 30 days ahead, keepAccessCurrent leaves that work alone, so day 29 still shows the
  // ward and day 30 maternity.
  tables.staffDeclarations.update(seedDeclarationId('Odette'), {
    status: 'APPROVED',
    starts_on: clock.today({ days: 30 }),
    department_id: maternity,
    affiliationId: work?.id ?? null,
  });
  pass(29);
  expect(departmentsOf(world, nurse)).toEqual([seedWardId]);
  pass(1);
  expect(departmentsOf(world, nurse)).toEqual([maternity]);
});

test('managers hear once of an end that is near and once when it has come, and hand out no head who is gone', () => {
  const { tables, clock } = world;
  const nurse = seedUserId('NURSE');
  const work = tables.affiliations.find((each) => each.userId === nurse && each.departmentId === seedWardId);
  const declarationId = seedDeclarationId('Odette');
  tables.staffDeclarations.update(declarationId, {
    status: 'APPROVED',
    starts_on: clock.today({ days: 5 }),
    ends_on: clock.today({ days: 20 }),
    department_id: seedWardId,
    affiliationId: work?.id ?? null,
  });
  tables.departments.update(seedWardId, { headUserId: nurse });
  // Counts the messages about this declaration only, since the seeds hold another one whose end
  // comes near in the same days.
  const reminders = () =>
    tables.notifications.where(
      ({ userId, titleKey, payload }) =>
        userId === manager && titleKey === 'notifStaffRenewal' && payload?.declaration_id === declarationId,
    ).length;
  // The whole export is turned into text, so her name is found wherever it stands.
  const heads = () =>
    JSON.stringify(exportContent(world, { kind: 'SERVICES', organisationId: seedHospitalId }, null));
  const name = tables.profiles.get(nurse)?.fullName ?? '?';

  // An end 20 days away is already near enough for the first message.
  pass(0);
  expect(reminders()).toBe(1);
  expect(heads()).toContain(name);
  // 20 days and the week after them make 27, so on day 28 her access is over and the second
  // message has been sent.
  pass(28);
  expect(reminders()).toBe(2);
  expect(heads()).not.toContain(name);
});

test('managers hear of a colleague who has left by her own word, and the register holds her no longer', () => {
  const { tables } = world;
  const work = tables.affiliations.find((each) => each.declarationId === seedDeclarationId('Clarisse'));
  // Only the affiliation is ended, as when she leaves by herself; the declaration has to follow
  // when the world catches up.
  tables.affiliations.update(work?.id ?? '', { status: 'ENDED' });
  const told = () =>
    tables.notifications.where(
      ({ userId, titleKey }) => userId === manager && titleKey === 'notifStaffDeclarationDecided',
    ).length;
  pass(0);
  expect(tables.staffDeclarations.get(seedDeclarationId('Clarisse'))).toMatchObject({ status: 'ENDED' });
  // Catching up again must not tell the managers a second time.
  pass(0);
  expect(told()).toBe(1);
});
