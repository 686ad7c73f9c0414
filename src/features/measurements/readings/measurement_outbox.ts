import type { MeasurementItem, MeasurementSubmitResult } from '../../../../contract/measurements/readings';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { keptQueue } from '../../../core/offline/kept_queue';
import { outbox } from '../../../core/offline/outbox';
import {
  errorOf,
  isTimeLost,
  movedBy,
  proveClock,
  type WrittenMoment,
  writtenNow,
} from '../../../core/offline/written_moment';
import type { OutboxName } from '../../../core/platform/kept_names';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { serverNow } from '../../../core/state/server_clock';
import { rereadMeasurements } from '../reread_measurements';

/** A reading that lies on this phone until the backend has answered for it. */
export interface MeasurementOutboxEntry extends MeasurementItem, WrittenMoment {
  _patient: string;
  /** Under which name a professional knows her who has taken it at her bed. */
  _label?: string;
  /** Whether somebody has to see her now, whatever the network does. */
  isGrave?: true;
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
  const given = Object.entries(rest).filter(([, value]) => value != null);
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

/** A reading with what the backend has said of it. */
export interface AnsweredReading extends MeasurementOutboxEntry {
  /** Why it was refused. */
  reason: string | null;
  evaluation: MeasurementSubmitResult['evaluation'];
}

/** What somebody still has to hear: which readings were refused, and which mean something for the patient. */
const untold = keptQueue<AnsweredReading>('tuvela.refused_readings.v1');

/** What the backend has said of the readings that this tab has sent, by their ids. */
const verdicts = new Map<string, MeasurementSubmitResult>();

function itemOf({
  _patient,
  _label,
  _unproven,
  isGrave: _,
  ...item
}: MeasurementOutboxEntry): MeasurementItem {
  const written = { _unproven };
  return {
    ...item,
    measured_at: movedBy(item.measured_at, errorOf(item.measured_at, written)),
    ...(isTimeLost(item.measured_at, written) && { context: { ...item.context, time: 'UNKNOWN' } }),
  };
}

/** With the time that the backend has been told, where anybody knows it. */
const asSent = (entry: MeasurementOutboxEntry): MeasurementOutboxEntry =>
  isTimeLost(entry.measured_at, entry)
    ? entry
    : { ...entry, measured_at: itemOf(entry).measured_at, _unproven: undefined };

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
  const telling = entries.flatMap((entry) => {
    const answer = answerTo(entry);
    if (!answer) return [];
    verdicts.set(entry.client_id, answer);
    const { status, reason, evaluation } = answer;
    return status === 'REJECTED' || evaluation ? { ...asSent(entry), reason, evaluation } : [];
  });
  const isAnswered = ({ client_id }: AnsweredReading) => telling.some((each) => each.client_id === client_id);
  if (telling.length > 0) {
    await untold
      .change((mine) => [...mine.filter((one) => !isAnswered(one)), ...telling])
      .catch((failure) => {
        // A refused one leaves the queue next, and would be gone without a word; the backend has the others.
        if (telling.some(({ evaluation }) => !evaluation)) throw failure;
      });
  }
  void rereadMeasurements(currentHolders(), patientId);
  return entries.filter((entry) => !answerTo(entry));
}

/** So long a page waits for an answer before it says that the readings will be sent later. */
const longestWait = 15_000;

/** Answers why it was given up. A month of a watch's readings goes in parts, and may take as long as these arrive. */
async function waitWhileSent(
  sending: Promise<unknown>,
  count: number,
  countLeft: () => Promise<number>,
): Promise<unknown> {
  for (let before = count; ; ) {
    const late = await withTimeLimit(sending, longestWait).then(
      () => null,
      (failure: unknown) => failure,
    );
    const left = late === null ? 0 : await countLeft();
    if (late === null || left >= before) return late;
    before = left;
  }
}

export interface Submitted {
  /** What the backend has said of each reading; null for one that it hasn't answered for. */
  verdicts: (MeasurementSubmitResult | null)[];
  /** Why some of them are still on this phone; null when none is. */
  failure: unknown;
}

/** Readings that wait for the network, and what has become of them. */
function readingOutbox(name: OutboxName) {
  const readings = outbox<MeasurementOutboxEntry>(name, {
    idOf: ({ client_id }) => client_id,
    groupOf: ({ _patient }) => _patient,
    atOnce: 500,
    send: sendReadings,
    // A refusal of the whole call says nothing about a reading: whoever lets her in again gets them all.
    isFinal: () => false,
  });
  return {
    ...readings,

    /** Sends what lies on this phone already. Whoever is told of the answers by `isHeard` needn't hear them again. */
    async sendNow(entries: readonly MeasurementOutboxEntry[], isHeard = () => true): Promise<Submitted> {
      const sending = readings.flush();
      const asked = new Set(entries.map(({ client_id }) => client_id));
      const stillHere = async () =>
        (await readings.read()).filter(({ client_id }) => asked.has(client_id)).length;
      const late = await waitWhileSent(sending, asked.size, stillHere);
      const [waiting, answered] = await Promise.all([readings.read(), untold.read()]);
      // Another tab may have sent it.
      const answerTo = (id: string): MeasurementSubmitResult | null => {
        const answer = answered.find(({ client_id }) => client_id === id);
        if (!answer) return null;
        const { reason, evaluation = null } = answer;
        return { client_id: id, status: evaluation ? 'RECORDED' : 'REJECTED', reason, evaluation };
      };
      const here = new Map(waiting.map((entry) => [entry.client_id, entry]));
      const left = entries.map(({ client_id }) => here.get(client_id)).find(Boolean);
      const ids = entries.map(({ client_id }) => client_id);
      // From a full phone nothing can be removed: then she hears it twice.
      if (isHeard()) await forgetUntold(ids.filter((id) => !here.has(id))).catch(() => {});
      return {
        // What was said of the same reading earlier says nothing while it waits again.
        verdicts: ids.map((id) => (here.has(id) ? null : (verdicts.get(id) ?? answerTo(id)))),
        failure: left ? (readings.failureOf(left) ?? late ?? new TypeError('Failed to fetch')) : null,
      };
    },
  };
}

/** What people have measured themselves, or for their children. */
export const MeasurementOutbox = readingOutbox('tuvela.measurement_outbox.v1');

/** What was taken at a patient's bed. It belongs to the patient, and outlives the sign-out of whoever has taken it. */
export const BedsideOutbox = readingOutbox('tuvela.bedside_outbox.v1');

export const untoldAnswers = {
  read: (): Promise<AnsweredReading[]> => untold.read(),
  onChange: untold.onChange,
};

/** They were told. */
export async function forgetUntold(ids: readonly string[]): Promise<void> {
  const isTold = ({ client_id }: AnsweredReading) => ids.includes(client_id);
  // Most answers have nothing to tell, and a full phone can't be written to.
  if ((await untold.read()).some(isTold)) await untold.change((mine) => mine.filter((one) => !isTold(one)));
}

/** Keeps readings on this phone first, so that nothing can take them away, and then sends them. */
export async function submitMeasurements(
  entries: readonly MeasurementOutboxEntry[],
  isHeard?: () => boolean,
): Promise<Submitted> {
  await MeasurementOutbox.addAll(entries);
  return MeasurementOutbox.sendNow(entries, isHeard);
}
