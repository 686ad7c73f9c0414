/*
 * Stores sensor sessions and what each phone says about its sensors, and shows both again:
 * sessions through a view limited to permitted callers, phones through a listing. The seeding
 * function adds a few nights, each as a session and as a sleep measurement that points to it.
 * Sessions keep the contract's field names in the table, with the patient and the recorder added
 * beside them.
 */
import type {
  SensorSessionProcedures,
  SensorSessionTables,
} from '../../contract/measurements/sensor_sessions';
import { seedUserId } from '../account/seeds';
import type { Implementation, Listing, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

export const sensorSessionProcedures: Implementation<SensorSessionProcedures> = {
  record_health_session({ p_patient: patientId, p_session: session }, caller, { sensorSessions }) {
    // Access is checked before the id is looked up, so a caller without it learns nothing about
    // which sessions exist.
    caller.mustActOrCareFor(patientId, 'MEASUREMENTS');
    if (sensorSessions.get(session.id)) throw new Refusal('ALREADY_EXISTS', 409);
    // The patient and the recorder stand after the spread, so a session can't bring its own values
    // for them.
    sensorSessions.insert({ ...session, patientId, recordedBy: caller.mustBeSignedIn() });
    return null;
  },

  save_sensor_capabilities(told, caller, { phoneCapabilities }, { clock }) {
    const userId = caller.mustBeSignedIn();
    const { p_device_key: deviceKey, p_manufacturer, p_model, p_os: system, p_caps: sensors } = told;
    const phone = {
      userId,
      deviceKey,
      label: [p_manufacturer, p_model].filter(Boolean).join(' '),
      system,
      sensors,
      toldAt: clock.now(),
    };
    // One row is kept per user and device key: telling again replaces the row, while the same key
    // under another user gets its own.
    const known = phoneCapabilities.find((each) => each.userId === userId && each.deviceKey === deviceKey);
    if (known) phoneCapabilities.update(known.id, phone);
    else phoneCapabilities.insert(phone);
    return null;
  },
};

export const sensorSessionViews: Views<SensorSessionTables> = {
  // Rows are filtered for each caller, and optional fields that were left out are given back as
  // null instead of being absent.
  health_measurement_sessions: (caller, { sensorSessions }) =>
    sensorSessions
      .where(({ patientId }) => caller.actsFor(patientId) || caller.caresFor(patientId, 'MEASUREMENTS'))
      .map(({ patientId, recordedBy, ...session }) => ({
        ...session,
        patient_id: patientId,
        algorithm_version: session.algorithm_version ?? null,
        signal_quality: session.signal_quality ?? null,
        device_info: session.device_info ?? null,
      })),
};

export const sensorListings: Record<string, Listing> = {
  phone_sensors: {
    title: 'Phones and their sensors',
    // The phone heard from last comes first. Only sensors whose value is exactly true are named.
    rows: ({ phoneCapabilities }) =>
      phoneCapabilities
        .all()
        .toSorted((one, other) => other.toldAt.localeCompare(one.toldAt))
        .map(({ label, system, sensors, toldAt }) => ({
          phone: label,
          system,
          sensors: Object.keys(sensors)
            .filter((name) => sensors[name] === true)
            .join(', '),
          toldAt,
        })),
  },
};

/** How long the patient has slept, how often she woke up, and how she felt; the latest night first. */
const nights = [
  [470, 1, 4],
  [395, 3, 2],
  [440, 1, 3],
  [510, 0, 5],
  [420, 2, 3],
] as const;

export function seedNights({ tables, clock }: World): void {
  const patientId = seedId('patient PATIENT');
  const recordedBy = seedUserId('PATIENT');
  for (const [index, [minutes, awakenings, feeling]] of nights.entries()) {
    const id = seedId(`night ${index}`);
    // Index 0 ended two days ago, index 1 three days ago. With 470 minutes, an end at 05:10 gives
    // a start at 21:20 the evening before.
    const endedAt = `${clock.today({ days: -index - 2 })}T05:10:00.000Z`;
    const method = 'SLEEP_DIARY';
    tables.sensorSessions.insert({
      id,
      client_id: id,
      kind: method,
      category: 'E_MANUAL',
      started_at: new Date(Date.parse(endedAt) - minutes * 60_000).toISOString(),
      ended_at: endedAt,
      method,
      status: 'VALID',
      metrics: { duration_min: minutes, awakenings, feeling_1_5: feeling },
      patientId,
      recordedBy,
    });
    // The same night as a plain reading, dated at waking; `session_id` in its context leads back
    // to the session above.
    tables.measurements.insert({
      id: seedId(`sleep ${index}`),
      patientId,
      type: 'SLEEP_DURATION',
      value: minutes,
      secondaryValue: null,
      unit: 'min',
      measuredAt: endedAt,
      source: 'MANUAL_ENTRY',
      status: 'ACTIVE',
      quality: 'UNKNOWN',
      context: { method, session_id: id },
      recordedBy,
      evaluation: null,
    });
  }
}
