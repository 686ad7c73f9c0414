/** Rooms and beds, and who lies in them. */
export interface BedProcedures {
  /** Every service of the facility, with or without rooms. */
  bed_board: { params: { p_org: string }; answer: BedBoardService[] | null };
  save_facility_room: {
    params: {
      p_department: string;
      /** Empty when there is only one. */
      p_building: string;
      p_name: string;
      p_beds: string[];
    };
    answer: null;
  };
  /** Refused for a bed that is taken; the one that the patient had before becomes free. */
  assign_bed: { params: { p_bed: string; p_admission: string }; answer: null };
  /** Named by who lies in it, so that nobody frees it from somebody else. */
  release_bed: { params: { p_admission: string; p_reason: 'RELEASED' }; answer: null };
  set_bed_status: {
    params: {
      p_bed: string;
      p_status: SettableBedState;
      /** Why it is unavailable. */
      p_note: string | null;
    };
    answer: null;
  };
}

export type SettableBedState = 'AVAILABLE' | 'CLEANING' | 'UNAVAILABLE';
export type BedState = SettableBedState | 'OCCUPIED' | 'RESERVED';

export interface BedBoardService {
  department_id: string;
  department: string;
  declared_beds: number | null;
  rooms: BedBoardRoomRow[] | null;
}

export interface BedBoardRoomRow {
  building: string | null;
  name: string;
  beds: BedRow[] | null;
}

export interface BedRow {
  id: string;
  /** Short, such as "A". */
  label: string;
  state: BedState;
  since: string | null;
  /** The stay of whoever lies in it. */
  admission_id: string | null;
}
