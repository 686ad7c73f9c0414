import type { SensorSession } from '../../../../contract/measurements/sensor_sessions';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalText } from '../../../core/errors/refusal';
import { outbox } from '../../../core/offline/outbox';
import { serverTime } from '../../../core/platform/server_clock';
import { withTimeLimit } from '../../../core/platform/time_limit';
import {
  MeasurementOutbox,
  type MeasurementOutboxEntry,
  type Submitted,
} from '../readings/measurement_outbox';

/** What this phone has measured, until the backend has it. */
export interface WaitingSession extends SensorSession {
  _patient: string;
  /** Its times come from a clock that nobody had compared yet. */
  _unproven?: true;
}

const proven = (instant: string) => serverTime(Date.parse(instant)).toISOString();

const sessionOf = ({ _patient, _unproven, ...session }: WaitingSession): SensorSession =>
  _unproven
    ? { ...session, started_at: proven(session.started_at), ended_at: proven(session.ended_at) }
    : session;

const sessions = outbox<WaitingSession>('tuvela.smart_session_outbox.v1', {
  idOf: ({ id }) => id,
  async send([waiting]) {
    try {
      await callAppRpc('record_health_session', {
        p_patient: waiting._patient,
        p_session: sessionOf(waiting),
      });
    } catch (failure) {
      // The answer to an earlier try was lost.
      if (!refusalText(failure).includes('ALREADY_EXISTS')) throw failure;
    }
    return [];
  },
  // It can't be measured once more, and nobody could mend it.
  isFinal: () => false,
});

export const SensorSessionOutbox = {
  ...sessions,
  /** Nobody waits for a session: it goes with the next one, when the network is back, or before a sign-out. */
  repeat: async () => 0,
};

/** The readings don't wait longer for the session that they come from. */
const longestLead = 5_000;

/**
 * Keeps a measurement and the readings that came of it on this phone, all or nothing, and then sends them. Whoever tries
 * again with the same ones adds nothing.
 */
export async function enqueueSensorSession(
  session: WaitingSession,
  readings: readonly MeasurementOutboxEntry[],
): Promise<Submitted> {
  const waiting = [...(await sessions.read()), ...(await MeasurementOutbox.read())];
  const isNew = ({ client_id }: { client_id: string }) =>
    !waiting.some((entry) => entry.client_id === client_id);
  await sessions.addAll([session].filter(isNew));
  try {
    await MeasurementOutbox.addAll(readings.filter(isNew));
  } catch (failure) {
    await sessions.discard(session.id);
    throw failure;
  }
  await withTimeLimit(sessions.flush(), longestLead).catch(() => {});
  return MeasurementOutbox.sendNow(readings);
}
