import type {
  PrehospitalRecordKind,
  TransportPriority,
  TransportStatus,
  VehicleLevel,
  VehicleStatus,
  VitalSigns,
} from '../../contract/transport';
import { Table } from '../engine/table';

export interface Vehicle {
  id: string;
  /** The ambulance service that it belongs to. */
  organisationId: string;
  plate: string;
  label: string;
  level: VehicleLevel;
  status: VehicleStatus;
  equipment: string[];
}

/** A patient who is to be carried, from the request to the hand-over. */
export interface TransportMission {
  id: string;
  /** The ambulance service that was asked. */
  organisationId: string;
  requesterUserId: string;
  /** None for somebody who has no record here. */
  patientId: string | null;
  patientInfo: string;
  pickupAddress: string;
  destination: string;
  reason: string;
  priority: TransportPriority;
  priorityBasis: string;
  status: TransportStatus;
  vehicleId: string | null;
  crewUserIds: string[];
  createdAt: string;
}

/** A step of a mission. Lines are only ever added. */
export interface TransportEvent {
  id: string;
  missionId: string;
  status: TransportStatus;
  /** None for what the backend did by itself. */
  userId: string | null;
  note: string | null;
  at: string;
}

/** What a crew has seen, measured or done. */
export interface PrehospitalRecord {
  id: string;
  missionId: string;
  kind: PrehospitalRecordKind;
  userId: string;
  values: VitalSigns;
  note: string;
  at: string;
}

export const createTransportTables = () => ({
  vehicles: new Table<Vehicle>(),
  transportMissions: new Table<TransportMission>(),
  transportEvents: new Table<TransportEvent>(),
  prehospitalRecords: new Table<PrehospitalRecord>(),
});
