/** The services of a facility; a ward is one of them, under the same id. */
export interface FacilityServiceProcedures {
  facility_services: { params: { p_org: string }; answer: FacilityServiceRow[] | null };
  /** Who can be the head of a service. */
  facility_supervisors: { params: { p_org: string }; answer: FacilitySupervisor[] | null };
  save_facility_service: {
    params: {
      p_org: string;
      /** Null for a new one. */
      p_id: string | null;
      p: FacilityServiceParams;
    };
    answer: null;
  };
}

export const facilityServiceKinds = [
  'OUTPATIENT',
  'EMERGENCY',
  'HOSPITALIZATION',
  'MATERNITY',
  'PEDIATRICS',
  'SURGERY',
  'INTERNAL_MEDICINE',
  'LABORATORY',
  'IMAGING',
  'PHARMACY',
  'ICU',
  'AMBULANCE',
  'OTHER',
] as const;
export type FacilityServiceKind = (typeof facilityServiceKinds)[number];

export const facilityServiceStatuses = [
  'ACTIVE',
  'TEMPORARILY_CLOSED',
  'IN_PREPARATION',
  'UNAVAILABLE',
] as const;
export type FacilityServiceStatus = (typeof facilityServiceStatuses)[number];

export interface FacilityServiceRow {
  id: string;
  kind: FacilityServiceKind;
  name: string;
  service_status: FacilityServiceStatus;
  /** Why it isn't active. */
  status_note: string | null;
  head: string | null;
  head_user_id: string | null;
  opening_hours: string | null;
  internal_contact: string | null;
  /** What the facility announces; the beds that are registered are counted apart. */
  declared_beds: number | null;
  declared_rooms: number | null;
  beds_registered: number;
  beds_occupied: number;
  stays_current: number;
  staff: number;
  updated_at: string;
}

export interface FacilitySupervisor {
  user_id: string;
  name: string;
}

/** All of them texts; an empty one stands for nothing. */
export interface FacilityServiceParams {
  kind: string;
  name: string;
  service_status: string;
  status_note: string;
  head_user_id: string;
  opening_hours: string;
  internal_contact: string;
  /** Whole numbers. */
  declared_beds: string;
  declared_rooms: string;
}
