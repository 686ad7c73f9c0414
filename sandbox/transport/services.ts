import {
  isMissionOver,
  type TransportMissionRow,
  type TransportProcedures,
  type TransportStatus,
} from '../../contract/transport';
import { shortestNote } from '../../contract/written_texts';
import type { Organisation } from '../account/provider_tables';
import { isAtWork } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { freeVehicle, isInCrew, tell, tellService, writeEvent } from './course';
import type { TransportMission } from './tables';

export const isService = ({ type, status }: Organisation) =>
  type === 'AMBULANCE_SERVICE' && status === 'VERIFIED';

const organisationRow = ({ id, legalName }: Organisation) => ({ id, name: legalName });

export const plateOf = ({ vehicles }: Tables, vehicleId: string | null) => {
  const vehicle = vehicles.get(vehicleId);
  return vehicle ? { id: vehicle.id, plate: vehicle.plate } : null;
};

/** The newest first. */
const missionRows = (
  tables: Tables,
  matches: (mission: Readonly<TransportMission>) => boolean,
): TransportMissionRow[] =>
  tables.transportMissions
    .where(matches)
    // What still goes on comes first.
    .sort(
      (one, other) =>
        Number(isMissionOver(one.status)) - Number(isMissionOver(other.status)) ||
        other.createdAt.localeCompare(one.createdAt),
    )
    .map(({ id, status, priority, reason, pickupAddress, destination, vehicleId, createdAt }) => ({
      id,
      status,
      priority,
      reason,
      pickup_address: pickupAddress,
      destination: destination || null,
      vehicle: plateOf(tables, vehicleId),
      created_at: createdAt,
    }));

/** Whoever treats people, or works where they are treated. */
const mayRequest = (caller: Caller, { organisations }: Tables) =>
  caller.isVerifiedProfessional() ||
  organisations.find(({ id, status }) => status === 'VERIFIED' && caller.worksAt(id)) !== undefined;

export function mustBeService({ organisations }: Tables, organisationId: string): void {
  if (!isService(organisations.mustGet(organisationId))) throw new Refusal('FORBIDDEN');
}

/** Whoever has asked a service that may not drive any more learns that nobody comes, and whom to ask. */
export function cancelUntakenMissions(world: World): void {
  const { transportMissions, organisations } = world.tables;
  for (const { id, status, organisationId, requesterUserId } of transportMissions.all()) {
    const isUntaken = status === 'REQUESTED' || status === 'AWAITING_REGULATION';
    if (!isUntaken || isService(organisations.mustGet(organisationId))) continue;
    const mission = transportMissions.update(id, { status: 'CANCELLED' });
    writeEvent(world, mission, null, "Ce service d'ambulances ne peut plus venir : demandez-en un autre.");
    tell(world, mission, [requesterUserId], 'notifTransportStatus');
  }
}

/** On the way to a patient; who carries her already brings her there. */
const comingStatuses: readonly TransportStatus[] = ['ASSIGNED', 'EN_ROUTE', 'ON_SCENE'];

/** Where nobody of a crew may come any more, the service is asked for another one, and whoever waits is told. */
export function replaceLostCrews(world: World): void {
  const { tables } = world;
  const lost = tables.transportMissions.where(
    (mission) =>
      comingStatuses.includes(mission.status) &&
      mission.crewUserIds.length > 0 &&
      !mission.crewUserIds.some((userId) => isInCrew(tables, mission, userId)),
  );
  for (const { id, vehicleId, requesterUserId } of lost) {
    freeVehicle(tables, vehicleId);
    const mission = tables.transportMissions.update(id, {
      status: 'REQUESTED',
      vehicleId: null,
      crewUserIds: [],
    });
    writeEvent(world, mission, null, "L'équipage ne peut plus venir : le service en envoie un autre.");
    tellService(world, mission, 'notifTransportRequested');
    tell(world, mission, [requesterUserId], 'notifTransportStatus');
  }
}

/** Ambulance services, their vehicles, and what they are asked for. */
export const serviceProcedures: Implementation<
  Pick<
    TransportProcedures,
    | 'transport_services'
    | 'my_transport_orgs'
    | 'my_transport_missions'
    | 'transport_board'
    | 'save_vehicle'
    | 'request_transport'
  >
> = {
  transport_services(_params, caller, { organisations }) {
    caller.mustBeSignedIn();
    return organisations.where(isService).map(organisationRow);
  },

  my_transport_orgs(_params, caller, { organisations }) {
    caller.mustBeSignedIn();
    return organisations.where((each) => isService(each) && caller.worksAt(each.id)).map(organisationRow);
  },

  my_transport_missions(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return missionRows(
      tables,
      (mission) => mission.requesterUserId === userId || isInCrew(tables, mission, userId),
    );
  },

  transport_board({ p_org }, caller, tables, world) {
    caller.mustWorkAt(p_org);
    mustBeService(tables, p_org);
    const staff = tables.affiliations.where((each) => each.organisationId === p_org && isAtWork(world, each));
    return {
      missions: missionRows(tables, ({ organisationId }) => organisationId === p_org),
      vehicles: tables.vehicles
        .where(({ organisationId }) => organisationId === p_org)
        .map(({ organisationId: _, ...vehicle }) => vehicle),
      crew_candidates: staff.map(({ userId }) => ({
        id: userId,
        name: tables.profiles.mustGet(userId).fullName,
      })),
    };
  },

  save_vehicle({ p_org, p_id, p }, caller, tables) {
    caller.mustWorkAt(p_org);
    mustBeService(tables, p_org);
    const { plate, ...details } = p;
    if (p_id !== null) {
      caller.must(tables.vehicles.mustGet(p_id).organisationId === p_org);
      tables.vehicles.update(p_id, details);
      return null;
    }
    if (plate === '') throw new Refusal('FIELDS_MISSING');
    if (tables.vehicles.find((vehicle) => vehicle.plate === plate)) throw new Refusal('ALREADY_EXISTS', 409);
    tables.vehicles.insert({ organisationId: p_org, plate, ...details });
    return null;
  },

  request_transport({ p }, caller, tables, world) {
    const requesterUserId = caller.mustBeSignedIn();
    caller.must(mayRequest(caller, tables));
    mustBeService(tables, p.service_org_id);
    if (p.patient_id !== null) caller.mustActOrCareFor(p.patient_id);
    const isTooShort = (text: string) => text.trim().length < shortestNote;
    if (isTooShort(p.pickup_address) || isTooShort(p.reason) || p.destination_text.trim() === '') {
      throw new Refusal('FIELDS_MISSING');
    }
    const canGo = tables.vehicles.find(
      ({ organisationId, status }) => organisationId === p.service_org_id && status === 'AVAILABLE',
    );
    const mission = tables.transportMissions.insert({
      organisationId: p.service_org_id,
      requesterUserId,
      patientId: p.patient_id,
      patientInfo: p.patient_info,
      pickupAddress: p.pickup_address,
      destination: p.destination_text,
      reason: p.reason,
      priority: p.priority,
      priorityBasis: p.priority_basis,
      status: canGo ? 'REQUESTED' : 'AWAITING_REGULATION',
      vehicleId: null,
      crewUserIds: [],
      createdAt: world.clock.now(),
    });
    writeEvent(world, mission, requesterUserId);
    tellService(world, mission, 'notifTransportRequested');
    return null;
  },
};
