/** What somebody runs, and how it stands there. */
export interface FacilityProcedures {
  /** Only what the caller owns or manages. */
  my_managed_facilities: { answer: ManagedFacilityRow[] | null };
  facility_dashboard: { params: { p_org: string }; answer: FacilityDashboard };
  update_facility_profile: {
    params: { p_org: string; p: Record<FacilityProfileField, string> };
    answer: null;
  };
}

/** Dispatchers and insurers have consoles of their own. */
const withoutConsole = ['AMBULANCE_SERVICE', 'INSURANCE', 'MUTUAL'];

/** Whether those who run an organisation do so in the facility's console. */
export const hasConsole = ({ type }: { type: string }): boolean => !withoutConsole.includes(type);

export interface ManagedFacilityRow {
  id: string;
  name: string;
}

/** What its managers change themselves. */
export type FacilityProfileField =
  'trade_name' | 'address' | 'province' | 'city' | 'phone' | 'email' | 'opening_hours' | 'operational_info';

export interface FacilityIdentityRow extends Record<FacilityProfileField, string | null> {
  name: string;
  internal_code: string | null;
  status: string;
  legal_name: string;
  type: string;
  registration_number: string | null;
  created_at: string;
}

type Counts<Name extends string> = Partial<Record<Name, number | null>> | null;

/** "Today" is the day in Kinshasa. A count that the backend doesn't know is missing. */
export interface FacilityDashboard {
  organization: FacilityIdentityRow | null;
  documents: Counts<'missing' | 'to_renew' | 'staff_to_verify'>;
  /** By the status of the declarations, such as "SUBMITTED". */
  declarations: Counts<string>;
  trainees: Counts<'active' | 'ending_14'>;
  renewals_30: number | null;
  /** By the status of the services. */
  services: Counts<string>;
  stays: Counts<
    'current' | 'admitted_today' | 'discharged_today' | 'transferred_today' | 'planned_today' | 'to_close'
  >;
  beds: Counts<'available' | 'occupied' | 'declared' | 'operational'>;
  exports_to_validate: number | null;
}
