import {
  isMissionOver,
  type TransportedPatient,
  type TransportMissionDetail,
  type TransportProcedures,
  type TransportStatus,
  transportStatusSequence,
} from '../../contract/transport';
import { shortestText } from '../../contract/written_texts';
import { managersOf } from '../account/managers';
import { isAtWork } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import { recordSummary } from '../record/summary';
import type { Tables } from '../tables';
import { freeVehicle, isInCrew, tell, writeEvent } from './course';
import { isService, mustBeService, plateOf } from './services';
import type { PrehospitalRecord, TransportMission } from './tables';

type Mission = Readonly<TransportMission>;

const given = transportStatusSequence.indexOf('ASSIGNED');
/** The steps of a crew, each after the one before it. */
const steps: readonly TransportStatus[] = transportStatusSequence.slice(given);
const assignable: readonly TransportStatus[] = transportStatusSequence.slice(0, given + 1);

/** The crew, and everybody who works for the ambulance service as long as it is approved. */
const runs = (caller: Caller, tables: Tables, mission: Mission) =>
  isInCrew(tables, mission, caller.userId) ||
  (caller.worksAt(mission.organisationId) && isService(tables.organisations.mustGet(mission.organisationId)));

/** Whether the caller carries that patient, and may have the hand-over written for her. */
export const isCarriedBy = (caller: Caller, tables: Tables, missionId: string | null, patientId: string) => {
  const mission = tables.transportMissions.get(missionId);
  return mission?.patientId === patientId && runs(caller, tables, mission);
};

/** The sheet that a crew hands over, made of what it has documented. */
export function prepareHandover({ transportMissions, prehospitalRecords }: Tables, missionId: string) {
  const { reason, patientInfo, destination } = transportMissions.get(missionId) ?? {};
  const records = prehospitalRecords.where((each) => each.missionId === missionId);
  const describe = ({ kind, values, note }: PrehospitalRecord) =>
    [kind, ...Object.entries(values).map(([sign, value]) => `${sign} ${value}`), note]
      .filter(Boolean)
      .join(', ');
  return {
    summary: [reason, patientInfo, destination].filter(Boolean).join(' · '),
    items: records.map((record) => ({ observations: describe(record) })),
    checks: records.length === 0 ? ['Aucune observation : complétez la fiche de prise en charge.'] : [],
  };
}

function mustRun(caller: Caller, tables: Tables, missionId: string): Mission {
  const mission = tables.transportMissions.mustGet(missionId);
  caller.must(runs(caller, tables, mission));
  return mission;
}

/** What a crew has to know of a record. The patient can see later who has looked, and that once for each mission. */
function readPatient(
  world: World,
  caller: Caller,
  { id, patientId, status }: Mission,
): TransportedPatient | null {
  const { patients, recordAccesses } = world.tables;
  const patient = patients.get(patientId);
  if (!patient) return null;
  const hasLooked = recordAccesses.find(({ itemId, userId }) => itemId === id && userId === caller.userId);
  if (!hasLooked) logAccess(world, caller, { patientId: patient.id, action: 'CARD_READ', itemId: id });
  const { full_name, date_of_birth, blood_group, allergies } = recordSummary(world, patient);
  // Whoever has brought her there needs no more of her record.
  const isOver = (isMissionOver(status) || status === 'HANDED_OVER') && !caller.caresFor(patient.id);
  return {
    name: full_name,
    birth_date: date_of_birth,
    blood_group: isOver ? null : blood_group,
    allergies: isOver ? null : (allergies ?? []).map(({ substance }) => substance),
  };
}

function describeMission(world: World, caller: Caller, mission: Mission): TransportMissionDetail {
  const { tables } = world;
  const { id, status, vehicleId, crewUserIds } = mission;
  const nameOf = (userId: string | null) => tables.profiles.get(userId)?.fullName ?? null;
  const events = tables.transportEvents.where(({ missionId }) => missionId === id);
  const last = (wanted: TransportStatus) => events.findLast((event) => event.status === wanted);
  return {
    status,
    in_crew: isInCrew(tables, mission, caller.userId),
    priority: mission.priority,
    priority_basis: mission.priorityBasis || null,
    reason: mission.reason,
    pickup_address: mission.pickupAddress,
    destination: mission.destination || null,
    requested_by: nameOf(mission.requesterUserId),
    vehicle: plateOf(tables, vehicleId),
    crew: crewUserIds.length > 0 ? crewUserIds.map((userId) => ({ name: nameOf(userId) ?? '' })) : null,
    patient: readPatient(world, caller, mission),
    patient_info: mission.patientInfo || null,
    cancel_reason: last('CANCELLED')?.note ?? null,
    handover_note: last('HANDED_OVER')?.note || null,
    patient_id: mission.patientId,
    timings: {
      requested_at: mission.createdAt,
      assigned_at: last('ASSIGNED')?.at ?? null,
      on_scene_at: last('ON_SCENE')?.at ?? null,
      handed_over_at: last('HANDED_OVER')?.at ?? null,
    },
    events: events.map(({ at, status: reached, userId, note }) => ({
      at,
      status: reached,
      by: nameOf(userId),
      note: note || null,
    })),
    records: tables.prehospitalRecords
      .where(({ missionId }) => missionId === id)
      .map(({ at, kind, userId, values, note }) => ({ at, kind, by: nameOf(userId), values, note })),
  };
}

export const missionProcedures: Implementation<
  Pick<
    TransportProcedures,
    'transport_mission_detail' | 'set_transport_status' | 'assign_transport' | 'add_prehospital_record'
  >
> = {
  transport_mission_detail({ p_mission }, caller, tables, world) {
    const mission = tables.transportMissions.mustGet(p_mission);
    caller.must(mission.requesterUserId === caller.userId || runs(caller, tables, mission));
    return describeMission(world, caller, mission);
  },

  set_transport_status({ p_mission, p_status, p_note }, caller, tables, world) {
    const { status } = mustRun(caller, tables, p_mission);
    const isNext = steps.includes(status) && steps[steps.indexOf(status) + 1] === p_status;
    if (p_status === 'CANCELLED' ? isMissionOver(status) : !isNext) throw new Refusal('NOT_ALLOWED', 409);
    if (p_status === 'CANCELLED' && (p_note ?? '').trim().length < shortestText) {
      throw new Refusal('REASON_REQUIRED');
    }
    const mission = tables.transportMissions.update(p_mission, { status: p_status });
    const userId = caller.mustBeSignedIn();
    writeEvent(world, mission, userId, p_note);
    if (isMissionOver(p_status)) freeVehicle(tables, mission.vehicleId);
    const { requesterUserId, crewUserIds, organisationId } = mission;
    const told = [requesterUserId, ...crewUserIds, ...managersOf(tables, organisationId)];
    const news = p_status === 'HANDED_OVER' ? 'notifTransportHandover' : 'notifTransportStatus';
    tell(world, mission, told, news, userId);
    return null;
  },

  assign_transport({ p_mission, p_vehicle, p_crew, p_note }, caller, tables, world) {
    const before = tables.transportMissions.mustGet(p_mission);
    caller.mustWorkAt(before.organisationId);
    mustBeService(tables, before.organisationId);
    if (!assignable.includes(before.status)) throw new Refusal('NOT_ALLOWED', 409);
    const vehicle = tables.vehicles.mustGet(p_vehicle);
    caller.must(vehicle.organisationId === before.organisationId);
    if (vehicle.id !== before.vehicleId) {
      // Another mission has taken it since the list was read.
      if (vehicle.status !== 'AVAILABLE') throw new Refusal('NOT_ALLOWED', 409);
      freeVehicle(tables, before.vehicleId);
      tables.vehicles.update(vehicle.id, { status: 'ON_MISSION' });
    }
    const isColleague = (userId: string) =>
      tables.affiliations.find(
        (each) =>
          each.organisationId === before.organisationId && each.userId === userId && isAtWork(world, each),
      ) !== undefined;
    caller.must(p_crew.every(isColleague));
    const mission = tables.transportMissions.update(p_mission, {
      status: 'ASSIGNED',
      vehicleId: vehicle.id,
      crewUserIds: p_crew,
    });
    const userId = caller.mustBeSignedIn();
    writeEvent(world, mission, userId, p_note);
    const replaced = before.crewUserIds.filter((member) => !p_crew.includes(member));
    tell(world, mission, p_crew, 'notifTransportAssigned', userId);
    tell(world, mission, [mission.requesterUserId, ...replaced], 'notifTransportStatus', userId);
    return null;
  },

  add_prehospital_record({ p_mission, p_kind, p_note, p_values }, caller, tables, world) {
    const { id, status } = mustRun(caller, tables, p_mission);
    // What was written without a signal may come after the end.
    if (status === 'CANCELLED') throw new Refusal('NOT_ALLOWED', 409);
    tables.prehospitalRecords.insert({
      missionId: id,
      kind: p_kind,
      userId: caller.mustBeSignedIn(),
      values: p_values,
      note: p_note,
      at: world.clock.now(),
    });
    return null;
  },
};
