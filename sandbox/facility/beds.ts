import type { BedProcedures, BedRow } from '../../contract/facility/beds';
import { shortestText } from '../../contract/written_texts';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { leaveBed } from '../workspace/admissions';
import type { Bed } from './tables';

/** Who lies in a bed now. */
const stayIn = ({ admissions }: Tables, bedId: string) =>
  admissions.find((stay) => stay.bedId === bedId && stay.dischargedAt === null);

const isInUse = ({ departments, rooms }: Tables, { roomId }: Pick<Bed, 'roomId'>): boolean =>
  departments.get(rooms.get(roomId)?.departmentId)?.status === 'ACTIVE';

/** Whoever still lies in a service that is closed does so; its other beds are for nobody. */
function rowOf(tables: Tables, bed: Bed): BedRow {
  const { id, label, since } = bed;
  const stay = stayIn(tables, id);
  const state = isInUse(tables, bed) ? bed.state : 'UNAVAILABLE';
  return { id, label, state: stay ? 'OCCUPIED' : state, since, admission_id: stay?.id ?? null };
}

const bedsIn = (tables: Tables, roomId: string): BedRow[] =>
  tables.beds.where((bed) => bed.roomId === roomId).map((bed) => rowOf(tables, bed));

const roomsOf = ({ rooms }: Tables, departmentId: string) =>
  rooms.where((room) => room.departmentId === departmentId);

/** The registered beds of a service, as everybody counts them. */
export const bedsOf = (tables: Tables, departmentId: string): BedRow[] =>
  roomsOf(tables, departmentId).flatMap(({ id }) => bedsIn(tables, id));

/** Lets only those on who manage the facility of a service, and answers its id. */
export function mustRunService(caller: Caller, { departments }: Tables, departmentId: string): string {
  const { organisationId } = departments.mustGet(departmentId);
  caller.mustManage(organisationId);
  return organisationId;
}

/** The same for the service of a stay. */
export function mustRunStay(caller: Caller, tables: Tables, stayId: string) {
  const stay = tables.admissions.mustGet(stayId);
  const organisationId = mustRunService(caller, tables, stay.departmentId);
  return { stay, organisationId };
}

const isSameText = (one: string | null, other: string | null): boolean =>
  (one ?? '').toLowerCase() === (other ?? '').toLowerCase();

/** Whoever was expected in it has it now, or doesn't need it any more. */
export function endReservation({ plannedAdmissions }: Tables, bedId: string): void {
  for (const { id } of plannedAdmissions.where((planned) => planned.bedId === bedId)) {
    plannedAdmissions.update(id, { bedId: null });
  }
}

function mustRunBed(caller: Caller, tables: Tables, bedId: string) {
  const bed = tables.beds.mustGet(bedId);
  const { departmentId } = tables.rooms.mustGet(bed.roomId);
  return { bed, organisationId: mustRunService(caller, tables, departmentId) };
}

export const bedProcedures: Implementation<BedProcedures> = {
  bed_board({ p_org }, caller, tables) {
    caller.mustManage(p_org);
    return tables.departments
      .where(({ organisationId }) => organisationId === p_org)
      .map(({ id, name, declaredBeds }) => ({
        department_id: id,
        department: name,
        declared_beds: declaredBeds,
        rooms: roomsOf(tables, id).map((room) => ({
          building: room.building,
          name: room.name,
          beds: bedsIn(tables, room.id),
        })),
      }));
  },

  save_facility_room(params, caller, tables, { clock }) {
    const { p_department: departmentId, p_beds } = params;
    mustRunService(caller, tables, departmentId);
    const building = params.p_building.trim() || null;
    const name = params.p_name.trim();
    if (name === '') throw new Refusal('INVALID_NAME');
    const labels = p_beds.map((label) => label.trim()).filter(Boolean);
    if (new Set(labels).size < labels.length) throw new Refusal('ALREADY_EXISTS', 409);
    const known = roomsOf(tables, departmentId).find(
      (room) => isSameText(room.name, name) && isSameText(room.building, building),
    );
    const { id: roomId } = known ?? tables.rooms.insert({ departmentId, building, name });
    const before = bedsIn(tables, roomId);
    for (const label of labels) {
      if (before.some((bed) => isSameText(bed.label, label))) continue;
      tables.beds.insert({ roomId, label, state: 'AVAILABLE', note: null, since: clock.now() });
    }
    return null;
  },

  assign_bed({ p_bed, p_admission }, caller, tables, world) {
    const { organisationId } = mustRunBed(caller, tables, p_bed);
    const { stay, organisationId: home } = mustRunStay(caller, tables, p_admission);
    caller.must(organisationId === home);
    if (stay.bedId === p_bed) return null;
    if (stay.dischargedAt !== null || stayIn(tables, p_bed)) throw new Refusal('ALREADY_DECIDED', 409);
    leaveBed(world, p_admission);
    endReservation(tables, p_bed);
    tables.admissions.update(p_admission, { bedId: p_bed });
    tables.beds.update(p_bed, { state: 'AVAILABLE', note: null, since: world.clock.now() });
    return null;
  },

  release_bed({ p_admission }, caller, tables, world) {
    mustRunStay(caller, tables, p_admission);
    leaveBed(world, p_admission);
    return null;
  },

  set_bed_status({ p_bed, p_status: state, p_note }, caller, tables, { clock }) {
    const { bed } = mustRunBed(caller, tables, p_bed);
    if (stayIn(tables, p_bed)) throw new Refusal('ALREADY_DECIDED', 409);
    if (state !== 'UNAVAILABLE' && !isInUse(tables, bed)) throw new Refusal('NOT_ALLOWED', 409);
    const note = state === 'UNAVAILABLE' ? (p_note ?? '').trim() : null;
    if (note !== null && note.length < shortestText) throw new Refusal('REASON_REQUIRED');
    endReservation(tables, p_bed);
    if (bed.state !== state || bed.note !== note) {
      tables.beds.update(p_bed, { state, note, since: clock.now() });
    }
    return null;
  },
};
