export interface SensorSessionProcedures {
  /** A session that is known already by its id is refused with ALREADY_EXISTS. */
  record_health_session: { params: { p_patient: string; p_session: SensorSession }; answer: null };
}

/** One measurement that a phone has made: how, and what came out. */
export interface SensorSession {
  id: string;
  /** The same as the id. */
  client_id: string;
  kind: 'RESPIRATORY_COUNT';
  /** How far to trust it. */
  category: 'E_MANUAL';
  /** Instants in UTC. */
  started_at: string;
  ended_at: string;
  method: 'ASSISTED_COUNT';
  algorithm_version: string;
  status: 'VALID' | 'LOW_QUALITY';
  metrics: Readonly<Record<string, number>>;
  /** What the phone tells of itself; nothing in a browser. */
  device_info: { model?: string; android?: string };
}
