import type { SensorSession } from '../../../../contract/measurements/sensor_sessions';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalText } from '../../../core/errors/refusal';
import { outbox } from '../../../core/offline/outbox';
import {
  errorOf,
  movedBy,
  proveClock,
  type WrittenMoment,
  writtenByOwnClock,
  writtenNow,
} from '../../../core/offline/written_moment';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { serverNow } from '../../../core/state/server_clock';
import {
  buildMeasurementEntry,
  MeasurementOutbox,
  type MeasurementOutboxEntry,
  type Submitted,
  type TakenReading,
} from '../readings/measurement_outbox';
import { rereadMeasurements } from '../reread_measurements';

/** What this phone has measured, until the backend has it. */
export interface WaitingSession extends SensorSession, WrittenMoment {
  _patient: string;
}

/** A measurement that has ended, with what is sent of it. */
export interface Measured {
  session: WaitingSession;
  /** The value for the record, where there is one. */
  reading?: MeasurementOutboxEntry;
}

interface Timed extends Omit<SensorSession, 'id' | 'client_id' | 'started_at' | 'ended_at'> {
  startedAt: Date;
  endedAt: Date;
}

export function buildSession(patientId: string, { startedAt, endedAt, ...measured }: Timed): WaitingSession {
  const id = crypto.randomUUID();
  return {
    id,
    client_id: id,
    ...measured,
    started_at: startedAt.toISOString(),
    ended_at: endedAt.toISOString(),
    _patient: patientId,
    ...writtenByOwnClock(),
  };
}

/** A measurement that ends now and has taken so many seconds. */
export function buildSessionEndingNow(
  patientId: string,
  seconds: number,
  measured: Omit<Timed, 'startedAt' | 'endedAt'>,
): WaitingSession {
  const endedAt = serverNow();
  const startedAt = new Date(endedAt.getTime() - seconds * 1000);
  return {
    ...buildSession(patientId, { ...measured, startedAt, endedAt }),
    ...writtenNow(),
  };
}

/** A reading that came of a measurement. */
export function buildPhoneMeasurementEntry(
  session: WaitingSession,
  reading: TakenReading,
): MeasurementOutboxEntry {
  const { id, method, ended_at, _patient, _unproven } = session;
  const context = { method, ...reading.context, session_id: id };
  return {
    ...buildMeasurementEntry(_patient, { ...reading, measuredAt: new Date(ended_at), context }),
    ...(_unproven !== undefined && { _unproven }),
  };
}

function sessionOf({ _patient, _unproven, ...session }: WaitingSession): SensorSession {
  const { started_at, ended_at } = session;
  const error = errorOf(ended_at, { _unproven });
  return { ...session, started_at: movedBy(started_at, error), ended_at: movedBy(ended_at, error) };
}

const sessions = outbox<WaitingSession>('tuvela.smart_session_outbox.v1', {
  idOf: ({ id }) => id,
  async send([waiting]) {
    await proveClock([waiting]);
    try {
      await callAppRpc('record_health_session', {
        p_patient: waiting._patient,
        p_session: sessionOf(waiting),
      });
    } catch (failure) {
      // The answer to an earlier try was lost.
      if (!refusalText(failure).includes('ALREADY_EXISTS')) throw failure;
    }
    void rereadMeasurements(currentHolders(), waiting._patient);
    return [];
  },
  // It can't be measured once more, and nobody could mend it.
  isFinal: () => false,
});

export const SensorSessionOutbox = {
  ...sessions,
  /** Nobody waits for a session: it goes with the next one, or when somebody looks at what was measured. */
  repeat: async () => 0,
};

/** The readings don't wait longer for the session that they come from. */
const longestLead = 5_000;
/** So long a page waits for an answer before it says that a session without readings will be sent later. */
const longestWait = 15_000;

interface SubmittedSession extends Submitted {
  /** Why the measurement itself is still on this phone; null when the backend has it. */
  sessionFailure: unknown;
}

/**
 * Keeps a measurement and the readings that came of it on this phone, all or nothing, and then sends them. Whoever tries
 * again with the same ones adds nothing.
 */
export async function enqueueSensorSession(
  session: WaitingSession,
  readings: readonly MeasurementOutboxEntry[],
): Promise<SubmittedSession> {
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
  const late = await withTimeLimit(sessions.flush(), readings.length > 0 ? longestLead : longestWait).then(
    () => null,
    (failure: unknown) => failure,
  );
  const submitted =
    readings.length > 0 ? await MeasurementOutbox.sendNow(readings) : { verdicts: [], failure: null };
  const left = (await sessions.read()).find(({ id }) => id === session.id);
  const sessionFailure = left ? (sessions.failureOf(left) ?? late ?? new TypeError('Failed to fetch')) : null;
  return { ...submitted, sessionFailure };
}
