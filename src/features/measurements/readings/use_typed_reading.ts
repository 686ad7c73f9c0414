import { useEffect, useRef, useState } from 'react';
import { isSameContent } from '../../../core/backend/same_content';
import { toAppError } from '../../../core/errors/app_error';
import { Refusal } from '../../../core/errors/refusal';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop } from '../../../core/navigation/page_stack';
import type { DatedMoment } from '../../../core/offline/written_moment';
import { judgeReading, judgeUnsent, markGrave } from './judge_reading';
import {
  MeasurementOutbox,
  type MeasurementOutboxEntry,
  submitMeasurements,
  untoldAnswers,
} from './measurement_outbox';
import type { Outcome } from './outcome_note';
import { measurementRejectionText } from './rejection_text';

/** Whoever is in danger reads that, whatever has failed. */
async function dangerOf(entry: MeasurementOutboxEntry): Promise<Outcome | null> {
  const evaluation = await judgeUnsent(entry).catch(() => null);
  return evaluation && { evaluation };
}

/** Saves what somebody has typed as one reading, and holds what has become of it. A refused one fails with its reason. */
export function useTypedReading<Answers>(entryOf: (answers: Answers) => MeasurementOutboxEntry) {
  const page = usePage();
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  /** What was typed last, as long as it hasn't been sent. */
  const waiting = useRef<{ typed: Answers; entry: MeasurementOutboxEntry } | null>(null);

  // Once there is a network again it goes by itself, and nobody reads any longer that it hasn't been sent.
  useEffect(
    () =>
      MeasurementOutbox.onChange(async () => {
        const entry = waiting.current?.entry;
        const isThis = ({ client_id }: MeasurementOutboxEntry) => client_id === entry?.client_id;
        if (!entry || (await MeasurementOutbox.read()).some(isThis)) return;
        const answer = (await untoldAnswers.read()).find(isThis);
        const isRefused = answer !== undefined && !answer.evaluation;
        const become = isRefused
          ? { evaluation: null, ...(await dangerOf(entry)), refusal: measurementRejectionText(answer.reason) }
          : { ...(await judgeReading(entry, answer?.evaluation)), isWaiting: false };
        // She may have saved another one while this was being judged, and read that she is in danger.
        if (waiting.current?.entry === entry) setOutcome((known) => (known?.isWaiting ? become : known));
      }),
    [],
  );

  /** Answers that have stood in the form since an earlier time keep that time: `typed`. */
  async function save(answers: Answers, typed: DatedMoment | null): Promise<Outcome> {
    setOutcome(null);
    // Pressed again without a change, it is still the same reading.
    const fresh = {
      ...entryOf(answers),
      ...(typed && { measured_at: typed.at, _unproven: typed._unproven }),
    };
    const last = waiting.current;
    const known = last && isSameContent(last.typed, answers) && last.entry._patient === fresh._patient;
    const entry = known ? last.entry : await markGrave(fresh);
    const isHeard = () => isPageOnTop(page);
    const { verdicts, failure } = await (known
      ? MeasurementOutbox.sendNow([entry], isHeard)
      : submitMeasurements([entry], isHeard));
    waiting.current = failure ? { typed: answers, entry } : null;
    if (failure && toAppError(failure).kind !== 'network') {
      setOutcome(await dangerOf(entry));
      throw failure;
    }
    const [verdict] = verdicts;
    if (verdict?.status === 'REJECTED') throw new Refusal(verdict.reason ?? '');
    const become: Outcome = {
      ...(await judgeReading(entry, verdict?.evaluation)),
      isWaiting: Boolean(failure),
    };
    setOutcome(become);
    return become;
  }

  return { outcome, save };
}
