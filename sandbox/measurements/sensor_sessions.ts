import type { SensorSessionProcedures } from '../../contract/measurements/sensor_sessions';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';

export const sensorSessionProcedures: Implementation<SensorSessionProcedures> = {
  record_health_session({ p_patient: patientId, p_session: session }, caller, { sensorSessions }) {
    caller.mustActOrCareFor(patientId, 'MEASUREMENTS');
    if (sensorSessions.get(session.id)) throw new Refusal('ALREADY_EXISTS', 409);
    sensorSessions.insert({ ...session, patientId, recordedBy: caller.mustBeSignedIn() });
    return null;
  },
};
