/** How much a dispatcher writes at least who ends a search, and at most in a note; in characters. */
export const shortestReason = 10;
export const longestNote = 1000;

export type EmergencyCategory = 'BREATHING' | 'MEDICAL' | 'TRAUMA' | 'OBSTETRIC' | 'PEDIATRIC' | 'OTHER';

export type EmergencyStatus =
  'OPEN' | 'ACCEPTED' | 'EN_ROUTE' | 'ON_SITE' | 'HANDED_OVER' | 'CLOSED' | 'CANCELLED';

/** Somebody has taken it, and has the person still in her care. */
export const beingHelped: readonly EmergencyStatus[] = ['ACCEPTED', 'EN_ROUTE', 'ON_SITE'];

/** Until somebody is with her, whoever has called can say that she no longer needs help. */
export const cancellable: readonly EmergencyStatus[] = ['OPEN', 'ACCEPTED', 'EN_ROUTE'];

export interface EmergencyProcedures {
  /** Sent again with the same identifier, it is still the same emergency. */
  trigger_emergency: { params: TriggerEmergencyParams; answer: EmergencyTriggerRow };
  /** The person who asked for help cancels; who has taken the emergency reports how far she is. */
  update_emergency_status: {
    params: { p_event: string; p_status: EmergencyStatus; p_note: string | null; p_org?: string | null };
    answer: null;
  };
  set_responder_availability: {
    params: {
      p_available: boolean;
      p_lat: number | null;
      p_lon: number | null;
      p_share_location: boolean;
    };
    answer: null;
  };
  /** Only the first one is accepted. */
  accept_emergency: { params: { p_event: string }; answer: { accepted: boolean | null } };
  decline_emergency: { params: { p_event: string }; answer: null };
  facility_capacity: { answer: FacilityCapacityRow[] | null };
  emergency_regulation_board: { answer: EmergencyBoardAnswer[] | null };
  regulator_note: { params: { p_event: string; p_note: string }; answer: null };
  /** For somebody who is cared for outside the application. */
  regulator_close: { params: { p_event: string; p_note: string }; answer: null };
}

export interface TriggerEmergencyParams {
  p_client_event_id: string;
  p_category: EmergencyCategory;
  p_description: string | null;
  p_share_location: boolean;
  p_lat: number | null;
  p_lon: number | null;
  p_for_self: boolean;
}

export interface EmergencyTriggerRow {
  event_id: string;
  /** How many the first wave has reached. */
  responders_notified: number | null;
  public_numbers: string[] | null;
}

export interface FacilityCapacityRow {
  org_id: string;
  org_name: string;
  department: string;
  beds_available: number;
  /** Declared so long ago that it may no longer be true. */
  is_stale: boolean;
}

/** Nothing in it tells who the person is. */
export interface EmergencyBoardAnswer {
  event_id: string;
  status: EmergencyStatus;
  category: EmergencyCategory;
  zone_code: string | null;
  location_shared: boolean | null;
  wave: number | null;
  radius_km: number | null;
  zones_exhausted: boolean | null;
  waiting_minutes: number | null;
  alerted: number | null;
  declined: number | null;
  notes: number | null;
}

export interface EmergencyTables {
  emergency_events: { id: string; status: EmergencyStatus; wave: number; zones_exhausted: boolean };
}
