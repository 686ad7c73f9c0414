import type { EmergencyCategory, EmergencyStatus } from '../../contract/emergency';
import { Table } from '../engine/table';

export interface Position {
  latitude: number;
  longitude: number;
}

/** A call for help. */
export interface Emergency {
  id: string;
  requesterUserId: string;
  /** By this the requester's phone names it; sent again, it is still the same one. */
  clientEventId: string;
  /** None when somebody else needs the help, whom nobody has identified yet. */
  patientId: string | null;
  category: EmergencyCategory;
  status: EmergencyStatus;
  /** Only what the requester has agreed to share. */
  position: Position | null;
  /** Where the requester lives. */
  zoneCode: string | null;
  /** How far the search for a responder has got, from 1 on, and since when. */
  wave: number;
  waveStartedAt: string;
  zonesExhausted: boolean;
  responderUserId: string | null;
  /** The facility that has taken the person over. */
  organisationId: string | null;
  createdAt: string;
}

/** That a responder was asked to take an emergency. */
export interface EmergencyAlert {
  id: string;
  emergencyId: string;
  userId: string;
  /** None where one of the two hasn't shared a position. */
  distanceKm: number | null;
  wave: number;
  hasDeclined: boolean;
}

/** What was written about an emergency, by whom and for what. */
export interface EmergencyNote {
  id: string;
  emergencyId: string;
  userId: string;
  kind: 'REGULATION' | 'STATUS';
  text: string;
  createdAt: string;
}

/** Where a responder was when she said that she is available; the id is the user's. */
export interface ResponderPosition extends Position {
  id: string;
}

/** The beds that a department has last declared; the id is the department's. Who comes and goes since then counts. */
export interface BedDeclaration {
  id: string;
  totalBeds: number;
  freeBeds: number;
  declaredAt: string;
}

export const createEmergencyTables = () => ({
  emergencies: new Table<Emergency>(),
  emergencyAlerts: new Table<EmergencyAlert>(),
  emergencyNotes: new Table<EmergencyNote>(),
  responderPositions: new Table<ResponderPosition>(),
  bedDeclarations: new Table<BedDeclaration>(),
});
