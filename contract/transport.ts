export interface TransportProcedures {
  /** The ambulance services that can be asked. */
  transport_services: { answer: TransportOrganisationRow[] | null };
  /** Those to which the caller belongs. */
  my_transport_orgs: { answer: TransportOrganisationRow[] | null };
  /** What the caller has asked for, and where she is in the crew; the newest first. */
  my_transport_missions: { answer: TransportMissionRow[] | null };
  transport_board: { params: { p_org: string }; answer: TransportBoardAnswer | null };
  save_vehicle: { params: { p_org: string; p_id: string | null; p: VehicleParams }; answer: null };
  request_transport: { params: { p: TransportRequestParams }; answer: null };
  transport_mission_detail: { params: { p_mission: string }; answer: TransportMissionDetail };
  /** The next step of a mission, with a note at the hand-over, or its end with the reason. */
  set_transport_status: {
    params: { p_mission: string; p_status: TransportStatus; p_note: string | null };
    answer: null;
  };
  assign_transport: { params: AssignTransportParams; answer: null };
  add_prehospital_record: { params: PrehospitalRecordParams; answer: null };
}

/** The order in which a mission goes on. */
export const transportStatusSequence = [
  'REQUESTED',
  'AWAITING_REGULATION',
  'ASSIGNED',
  'EN_ROUTE',
  'ON_SCENE',
  'PATIENT_ON_BOARD',
  'IN_TRANSPORT',
  'HANDED_OVER',
  'COMPLETED',
] as const;
export type TransportStatus = (typeof transportStatusSequence)[number] | 'CANCELLED';

export const isMissionOver = (status: TransportStatus): boolean =>
  status === 'COMPLETED' || status === 'CANCELLED';

export type TransportPriority = 'IMMEDIATE' | 'URGENT' | 'SCHEDULED';
export type VehicleLevel = 'BASIC' | 'ADVANCED' | 'TRANSPORT_ONLY' | 'OTHER';
export type VehicleStatus = 'AVAILABLE' | 'ON_MISSION' | 'OUT_OF_SERVICE';

export interface TransportOrganisationRow {
  id: string;
  name: string;
}

export interface TransportMissionRow {
  id: string;
  status: TransportStatus;
  priority: TransportPriority;
  reason: string;
  pickup_address: string;
  destination: string | null;
  vehicle: MissionVehicle | null;
  created_at: string;
}

export interface MissionVehicle {
  id: string;
  plate: string;
}

export interface TransportVehicle extends MissionVehicle {
  /** What the vehicle is called. */
  label: string | null;
  level: VehicleLevel;
  status: VehicleStatus;
  equipment: string[] | null;
}

export interface TransportBoardAnswer {
  missions: TransportMissionRow[] | null;
  vehicles: TransportVehicle[] | null;
  /** Whom the organisation can send. */
  crew_candidates: { id: string; name: string }[] | null;
}

export interface VehicleParams {
  plate: string;
  label: string;
  level: VehicleLevel;
  status: VehicleStatus;
  equipment: string[];
}

export interface TransportRequestParams {
  service_org_id: string;
  patient_id: string | null;
  /** What is known of somebody who has no record here. */
  patient_info: string;
  pickup_address: string;
  destination_text: string;
  reason: string;
  priority: TransportPriority;
  /** What the local protocol says about it. */
  priority_basis: string;
}

export interface AssignTransportParams {
  p_mission: string;
  p_vehicle: string;
  p_crew: string[];
  p_note: string | null;
}

export interface TransportMissionDetail {
  status: TransportStatus;
  /** Whether the caller is. */
  in_crew: boolean;
  priority: TransportPriority;
  priority_basis: string | null;
  reason: string;
  pickup_address: string;
  destination: string | null;
  requested_by: string | null;
  vehicle: MissionVehicle | null;
  crew: { name: string }[] | null;
  patient: TransportedPatient | null;
  patient_info: string | null;
  cancel_reason: string | null;
  handover_note: string | null;
  patient_id: string | null;
  timings: {
    requested_at: string | null;
    assigned_at: string | null;
    on_scene_at: string | null;
    handed_over_at: string | null;
  } | null;
  events: TransportEventRow[] | null;
  records: PrehospitalRecordRow[] | null;
}

export interface TransportedPatient {
  name: string | null;
  birth_date: string | null;
  blood_group: string | null;
  allergies: string[] | null;
}

export interface TransportEventRow {
  at: string;
  status: TransportStatus;
  /** Null for what happened by itself. */
  by: string | null;
  note: string | null;
}

export type PrehospitalRecordKind = 'INITIAL' | 'VITALS' | 'CARE' | 'CHANGE' | 'INCIDENT' | 'HANDOVER_INFO';

export type VitalSign =
  | 'bp_systolic'
  | 'bp_diastolic'
  | 'heart_rate'
  | 'respiratory_rate'
  | 'spo2'
  | 'temperature'
  | 'glucose'
  | 'gcs';

/** Only what was measured. */
export type VitalSigns = { [Sign in VitalSign]?: number };

export interface PrehospitalRecordParams {
  p_mission: string;
  p_kind: PrehospitalRecordKind;
  p_note: string;
  p_values: VitalSigns;
}

export interface PrehospitalRecordRow {
  at: string;
  kind: PrehospitalRecordKind;
  by: string | null;
  values: VitalSigns | null;
  note: string | null;
}
