/** From there on what a phone has measured counts, and further up it counts as good; from 0 to 1. */
export const leastQuality = 0.5;
export const goodQuality = 0.75;

export interface SensorSessionProcedures {
  /** A session that is known already by its id is refused with ALREADY_EXISTS. */
  record_health_session: { params: { p_patient: string; p_session: SensorSession }; answer: null };
  /** What a phone can measure with; it comes again with each start of the application. */
  save_sensor_capabilities: {
    params: {
      /** A digest of the phone's maker, model and system, in hexadecimal. */
      p_device_key: string;
      p_manufacturer: string | null;
      p_model: string | null;
      p_os: string;
      p_caps: Readonly<Record<string, unknown>>;
    };
    answer: null;
  };
}

export interface SensorSessionTables {
  health_measurement_sessions: SensorSessionRow;
}

/** One measurement that was made with a phone: how, and what came out. */
export interface SensorSession {
  id: string;
  /** The same as the id. */
  client_id: string;
  kind:
    | 'PPG_HEART'
    | 'WALK_TEST'
    | 'BALANCE'
    | 'TREMOR'
    | 'RESPIRATORY_COUNT'
    | 'SLEEP_DIARY'
    | 'WOUND_MEASURE';
  /** How far to trust it. */
  category: 'C_ESTIMATE' | 'E_MANUAL';
  /** Instants in UTC. */
  started_at: string;
  ended_at: string;
  method: 'CAMERA_PPG' | 'ACCELEROMETER' | 'ASSISTED_COUNT' | 'SLEEP_DIARY' | 'PHOTO_SCALE_REFERENCE';
  algorithm_version?: string;
  /** From 0 to 1. */
  signal_quality?: number;
  status: 'VALID' | 'LOW_QUALITY';
  /** A night has "duration_min", "awakenings" and "feeling_1_5". */
  metrics: Readonly<Record<string, number>>;
  device_info?: PhoneDescription;
}

/** What the phone tells of itself; nothing in a browser. */
export interface PhoneDescription {
  model?: string;
  android?: string;
}

export interface SensorSessionRow
  extends Omit<SensorSession, 'algorithm_version' | 'signal_quality' | 'device_info'> {
  patient_id: string;
  algorithm_version: string | null;
  signal_quality: number | null;
  device_info: PhoneDescription | null;
}
