import { dischargeDestinations, type StayProcedures, type StayRow } from '../../contract/facility/stays';
import type { Clock } from '../engine/clock';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { moveStay } from '../workspace/admissions';
import type { Admission } from '../workspace/tables';
import { mustRunService, mustRunStay } from './beds';

const dayLength = 86_400_000;

/** All stays that the facility has had. */
export const staysOf = ({ admissions, departments }: Tables, organisationId: string) =>
  admissions.where(({ departmentId }) => departments.get(departmentId)?.organisationId === organisationId);

/** Nights that the patient has stayed; some hours count as one day. */
function lengthOfStay(clock: Clock, { admittedAt, dischargedAt }: Readonly<Admission>): number {
  const from = Date.parse(clock.dayOf(admittedAt));
  const until = Date.parse(clock.dayOf(dischargedAt ?? clock.now()));
  return Math.max(1, Math.round((until - from) / dayLength));
}

/** The patient has gone, and the administration hasn't finished with it. */
export const isToClose = ({ dischargedAt, closure }: Readonly<Admission>): boolean =>
  dischargedAt !== null && closure === null;

function rowOf({ tables, clock }: World, stay: Readonly<Admission>): StayRow {
  return {
    id: stay.id,
    patient: tables.patients.mustGet(stay.patientId).fullName,
    department: tables.departments.mustGet(stay.departmentId).name,
    department_id: stay.departmentId,
    status: stay.status,
    admitted_at: stay.admittedAt,
    ended_at: stay.dischargedAt,
    length_days: lengthOfStay(clock, stay),
    bed: bedName(tables, stay.bedId),
    discharge_planned_on: stay.dischargePlannedOn,
    admin_closed: stay.closure !== null,
  };
}

/** With its room: every room has a bed A. */
export function bedName({ beds, rooms }: Tables, bedId: string | null): string | null {
  const bed = beds.get(bedId);
  return bed ? `${rooms.mustGet(bed.roomId).name} / ${bed.label}` : null;
}

export const stayProcedures: Implementation<
  Omit<StayProcedures, 'facility_planned_admissions' | 'save_planned_admission'>
> = {
  facility_stays({ p_org, p_scope, p_from = null, p_to = null }, caller, tables, world) {
    caller.mustManage(p_org);
    const { clock } = world;
    const isMeant = (stay: Readonly<Admission>): boolean => {
      const { admittedAt, dischargedAt } = stay;
      if (p_scope === 'CURRENT') return dischargedAt === null;
      if (p_scope === 'TO_CLOSE') return isToClose(stay);
      return (
        (p_to === null || clock.dayOf(admittedAt) <= p_to) &&
        (p_from === null || dischargedAt === null || clock.dayOf(dischargedAt) >= p_from)
      );
    };
    return staysOf(tables, p_org)
      .filter(isMeant)
      .map((stay) => rowOf(world, stay))
      .sort(
        p_scope === 'CURRENT'
          ? (one, other) => one.patient.localeCompare(other.patient, 'fr')
          : (one, other) => (other.ended_at ?? '9').localeCompare(one.ended_at ?? '9'),
      );
  },

  move_admission({ p_admission, p_to_department }, caller, tables, world) {
    const { stay, organisationId } = mustRunStay(caller, tables, p_admission);
    caller.must(mustRunService(caller, tables, p_to_department) === organisationId);
    if (stay.dischargedAt !== null) throw new Refusal('ALREADY_DECIDED', 409);
    if (tables.departments.mustGet(p_to_department).status !== 'ACTIVE')
      throw new Refusal('NOT_ALLOWED', 409);
    moveStay(world, p_admission, p_to_department);
    return null;
  },

  plan_discharge({ p_admission, p_date: dischargePlannedOn }, caller, tables) {
    const { stay } = mustRunStay(caller, tables, p_admission);
    if (stay.dischargedAt !== null) throw new Refusal('ALREADY_DECIDED', 409);
    tables.admissions.update(p_admission, { dischargePlannedOn });
    return null;
  },

  close_admission_admin({ p_admission, p_destination, p_reason }, caller, tables, { clock }) {
    const { stay } = mustRunStay(caller, tables, p_admission);
    if (!dischargeDestinations.includes(p_destination)) throw new Refusal('INVALID_TYPE');
    if (stay.dischargedAt === null) throw new Refusal('NOT_ALLOWED', 409);
    const reason = p_reason?.trim() || null;
    if (stay.closure) {
      // The first answer was lost on its way.
      if (stay.closure.destination === p_destination && stay.closure.reason === reason) return null;
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    const closure = { destination: p_destination, reason, closedAt: clock.now() };
    tables.admissions.update(p_admission, { closure });
    return null;
  },
};
