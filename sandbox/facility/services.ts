import {
  type FacilityServiceKind,
  type FacilityServiceProcedures,
  facilityServiceKinds,
  facilityServiceStatuses,
} from '../../contract/facility/services';
import { shortestText } from '../../contract/written_texts';
import { isEngaged, isWithinPeriod, staffOf } from '../engine/at_work';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Row, Tables } from '../tables';
import { bedsOf } from './beds';

export const servicesOf = ({ departments }: Tables, organisationId: string) =>
  departments.where((department) => department.organisationId === organisationId);

/** Verified professionals whom both sides say to work there now, and who aren't in training themselves. */
export function supervisorsOf({ tables, clock }: World, organisationId: string) {
  const { affiliations, professionals, profiles, staffDeclarations } = tables;
  const working = affiliations
    .where((each) => each.organisationId === organisationId && isEngaged(tables, each))
    .filter(({ declarationId }) => {
      const declaration = staffDeclarations.get(declarationId);
      return !declaration || (!declaration.inTraining && isWithinPeriod(clock, declaration));
    })
    .map(({ userId }) => userId);
  return professionals
    .where(({ id, status }) => status === 'VERIFIED' && working.includes(id))
    .map(({ id }) => ({ user_id: id, name: profiles.get(id)?.fullName ?? '' }))
    .sort((one, other) => one.name.localeCompare(other.name, 'fr'));
}

/** Whoever has left the house is its head no longer. */
export const headOf = (world: World, { organisationId, headUserId }: Readonly<Row<'departments'>>) =>
  supervisorsOf(world, organisationId).find(({ user_id }) => user_id === headUserId);

function rowOf(world: World, department: Readonly<Row<'departments'>>) {
  const { tables } = world;
  const { id } = department;
  const head = headOf(world, department);
  const beds = bedsOf(tables, id);
  const stays = tables.admissions.where((stay) => stay.departmentId === id && stay.dischargedAt === null);
  return {
    id,
    kind: department.kind as FacilityServiceKind,
    name: department.name,
    service_status: department.status,
    // Why it was closed once says nothing of one that is open.
    status_note: department.status === 'ACTIVE' ? null : department.statusNote,
    head: head?.name ?? null,
    head_user_id: head?.user_id ?? null,
    opening_hours: department.openingHours,
    internal_contact: department.internalContact,
    declared_beds: department.declaredBeds,
    declared_rooms: department.declaredRooms,
    beds_registered: beds.length,
    beds_occupied: beds.filter(({ state }) => state === 'OCCUPIED').length,
    stays_current: stays.length,
    staff: staffOf(world, id).length,
    updated_at: department.updatedAt,
  };
}

function countIn(text: string): number | null {
  if (text === '') return null;
  const count = Number(text);
  if (!Number.isInteger(count) || count < 0) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  return count;
}

export const serviceProcedures: Implementation<FacilityServiceProcedures> = {
  facility_services({ p_org }, caller, tables, world) {
    caller.mustManage(p_org);
    return servicesOf(tables, p_org).map((department) => rowOf(world, department));
  },

  facility_supervisors({ p_org }, caller, _tables, world) {
    caller.mustManage(p_org);
    return supervisorsOf(world, p_org);
  },

  save_facility_service({ p_org, p_id, p }, caller, tables, world) {
    caller.mustManage(p_org);
    const before = p_id === null ? null : tables.departments.mustGet(p_id);
    caller.must(before === null || before.organisationId === p_org);
    const status = facilityServiceStatuses.find((each) => each === p.service_status);
    if (!status || !facilityServiceKinds.some((each) => each === p.kind)) throw new Refusal('INVALID_TYPE');
    const name = p.name.trim();
    if (name.length < shortestText) throw new Refusal('INVALID_NAME');
    const statusNote = p.status_note.trim();
    if (status !== 'ACTIVE' && statusNote.length < shortestText) throw new Refusal('REASON_REQUIRED');
    const headUserId = p.head_user_id || null;
    // A form that was open when she left doesn't fail for it: she isn't the head in any case.
    if (headUserId !== null && headUserId !== before?.headUserId) {
      caller.must(supervisorsOf(world, p_org).some(({ user_id }) => user_id === headUserId));
    }
    const saved = {
      name,
      status,
      statusNote: statusNote || null,
      headUserId,
      openingHours: p.opening_hours.trim() || null,
      internalContact: p.internal_contact.trim() || null,
      declaredBeds: countIn(p.declared_beds),
      declaredRooms: countIn(p.declared_rooms),
      updatedAt: world.clock.now(),
    };
    if (before) tables.departments.update(before.id, saved);
    else tables.departments.insert({ ...saved, organisationId: p_org, kind: p.kind });
    return null;
  },
};
