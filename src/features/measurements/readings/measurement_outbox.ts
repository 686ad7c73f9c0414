import type { MeasurementItem, MeasurementVerdict } from '../../../../contract/measurements/readings';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { keptQueue } from '../../../core/offline/kept_queue';
import { outbox } from '../../../core/offline/outbox';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { serverNow } from '../../../core/state/server_clock';
import { rereadMeasurements } from '../reread_measurements';
import { errorOf, movedBy, proveClock, type WrittenMoment, writtenNow } from './moment_taken';

/** A reading that lies on this phone until the backend has answered for it. */
export interface MeasurementOutboxEntry extends MeasurementItem, WrittenMoment {
  _patient: string;
}

/** What somebody has read from an instrument; without a time it was read now. */
export interface TakenReading
  extends Pick<
    MeasurementItem,
    'type' | 'value' | 'value_secondary' | 'unit' | 'quality_reason' | 'estimate'
  > {
  measuredAt?: Date | null;
  quality?: MeasurementItem['quality'];
  device_id?: string;
  context?: Record<string, unknown>;
}

export function buildMeasurementEntry(patientId: string, reading: TakenReading): MeasurementOutboxEntry {
  const { measuredAt, quality = 'UNKNOWN', context = {}, ...rest } = reading;
  const given = Object.entries(rest).filter(([, value]) => value !== undefined && value !== null);
  return {
    client_id: crypto.randomUUID(),
    ...(Object.fromEntries(given) as typeof rest),
    measured_at: (measuredAt ?? serverNow()).toISOString(),
    quality,
    ...(Object.keys(context).length > 0 && { context }),
    _patient: patientId,
    ...(!measuredAt && writtenNow()),
  };
}

export interface RefusedReading extends MeasurementOutboxEntry {
  reason: string | null;
}

/** What the backend has refused, until somebody has read that. */
const refused = keptQueue<RefusedReading>('tuvela.refused_readings.v1');

/** What the backend has said of the readings that this tab has sent, by their ids. */
const verdicts = new Map<string, MeasurementVerdict>();

const itemOf = ({ _patient, _unproven, ...item }: MeasurementOutboxEntry): MeasurementItem => ({
  ...item,
  measured_at: movedBy(item.measured_at, errorOf(item.measured_at, { _unproven })),
});

async function sendReadings(
  entries: [MeasurementOutboxEntry, ...MeasurementOutboxEntry[]],
): Promise<MeasurementOutboxEntry[]> {
  const [{ _patient: patientId }] = entries;
  await proveClock(entries);
  const answers = await callAppRpc('record_measurements', {
    p_patient: patientId,
    p_items: entries.map(itemOf),
  });
  const answerTo = ({ client_id }: MeasurementOutboxEntry) =>
    answers.find((answer) => answer.client_id === client_id);
  const refusals = entries.flatMap((entry) => {
    const answer = answerTo(entry);
    if (answer) verdicts.set(entry.client_id, answer);
    return answer?.status === 'REJECTED' ? { ...entry, reason: answer.reason } : [];
  });
  // It leaves the queue next, and would be gone without a word.
  if (refusals.length > 0) await refused.change((mine) => [...mine, ...refusals]);
  void rereadMeasurements(currentHolders(), patientId);
  return entries.filter((entry) => !answerTo(entry));
}

const readings = outbox<MeasurementOutboxEntry>('tuvela.measurement_outbox.v1', {
  idOf: ({ client_id }) => client_id,
  groupOf: ({ _patient }) => _patient,
  atOnce: 500,
  send: sendReadings,
  // A refusal of the whole call says nothing about a reading: whoever lets her in again gets them all.
  isFinal: () => false,
});

/** So long a page waits for an answer before it says that the readings will be sent later. */
const longestWait = 15_000;

export interface Submitted {
  /** What the backend has said of each reading; null for one that it hasn't answered for. */
  verdicts: (MeasurementVerdict | null)[];
  /** Why some of them are still on this phone; null when none is. */
  failure: unknown;
}

/** Readings that wait for the network, and what has become of them. */
export const MeasurementOutbox = {
  ...readings,

  /** Sends what lies on this phone already. */
  async sendNow(entries: readonly MeasurementOutboxEntry[]): Promise<Submitted> {
    const late = await withTimeLimit(readings.flush(), longestWait).then(
      () => null,
      (failure: unknown) => failure,
    );
    const [waiting, refusals] = await Promise.all([readings.read(), refused.read()]);
    // Another tab may have sent it.
    const refusalOf = (id: string): MeasurementVerdict | null => {
      const refusal = refusals.find(({ client_id }) => client_id === id);
      return refusal ? { client_id: id, status: 'REJECTED', reason: refusal.reason, evaluation: null } : null;
    };
    const here = new Map(waiting.map((entry) => [entry.client_id, entry]));
    const left = entries.map(({ client_id }) => here.get(client_id)).find(Boolean);
    return {
      // What was said of the same reading earlier says nothing while it waits again.
      verdicts: entries.map(({ client_id }) =>
        here.has(client_id) ? null : (verdicts.get(client_id) ?? refusalOf(client_id)),
      ),
      failure: left ? (readings.failureOf(left) ?? late ?? new TypeError('Failed to fetch')) : null,
    };
  },

  /** The refused readings of a patient that nobody has read about yet. */
  readRefused: async (patientId: string): Promise<RefusedReading[]> =>
    (await refused.read()).filter(({ _patient }) => _patient === patientId),

  /** They were told. */
  forgetRefused: (ids: readonly string[]): Promise<unknown> =>
    refused.change((mine) => mine.filter(({ client_id }) => !ids.includes(client_id))),
};

/** Keeps readings on this phone first, so that nothing can take them away, and then sends them. */
export async function submitMeasurements(entries: readonly MeasurementOutboxEntry[]): Promise<Submitted> {
  await readings.addAll([...entries]);
  return MeasurementOutbox.sendNow(entries);
}
