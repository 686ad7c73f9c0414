import { useRef, useState } from 'react';
import { isSameContent } from '../../../core/backend/same_content';
import { toAppError } from '../../../core/errors/app_error';
import { Refusal } from '../../../core/errors/refusal';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop } from '../../../core/navigation/page_stack';
import { judgeReading, judgeUnsent } from './judge_reading';
import { MeasurementOutbox, type MeasurementOutboxEntry, submitMeasurements } from './measurement_outbox';
import type { Outcome } from './outcome_note';

/** Saves what somebody has typed as one reading, and holds what has become of it. A refused one fails with its reason. */
export function useTypedReading<Answers>(entryOf: (answers: Answers) => MeasurementOutboxEntry) {
  const page = usePage();
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  /** What was typed last, as long as it hasn't been sent. */
  const waiting = useRef<{ typed: Answers; entry: MeasurementOutboxEntry } | null>(null);

  async function save(answers: Answers): Promise<Outcome> {
    setOutcome(null);
    // Pressed again without a change, it is still the same reading.
    const fresh = entryOf(answers);
    const last = waiting.current;
    const known = last && isSameContent(last.typed, answers) && last.entry._patient === fresh._patient;
    const isGrave = !known && (await judgeUnsent(fresh).catch(() => null)) != null;
    const entry = known ? last.entry : { ...fresh, ...(isGrave && { isGrave }) };
    const isHeard = () => isPageOnTop(page);
    const { verdicts, failure } = await (known
      ? MeasurementOutbox.sendNow([entry], isHeard)
      : submitMeasurements([entry], isHeard));
    waiting.current = failure ? { typed: answers, entry } : null;
    if (failure && toAppError(failure).kind !== 'network') {
      // Whoever is in danger reads that, whatever has failed.
      const evaluation = await judgeUnsent(entry).catch(() => null);
      if (evaluation) setOutcome({ evaluation });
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
