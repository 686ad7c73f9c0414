import { useRef, useState } from 'react';
import { isSameContent } from '../../../core/backend/same_content';
import type { DatedMoment } from '../../../core/offline/written_moment';
import type { Outcome } from '../readings/outcome_note';
import type { Measured } from './sensor_sessions';
import { saveMeasured } from './use_measured';

/** Saves what somebody tells or marks herself: once, until she changes something in it. */
export function useMeasuredAnswers<Answers>(
  measure: (answers: Answers, typed: DatedMoment | null) => Measured,
) {
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const [saved, setSaved] = useState<{ answers: Answers } | null>(null);
  /** Tried again without a change, it is still the same measurement. */
  const latest = useRef<{ answers: Answers; measured: Measured } | null>(null);
  return {
    /** What has become of the answers that were saved last. */
    outcome,
    isSaved: (answers: Answers): boolean => saved != null && isSameContent(saved.answers, answers),
    /** `typed` says when, for answers that have stood in the form since an earlier time. */
    async save(answers: Answers, typed: DatedMoment | null = null): Promise<void> {
      const last = latest.current;
      const measured = last && isSameContent(last.answers, answers) ? last.measured : measure(answers, typed);
      latest.current = { answers, measured };
      setOutcome(await saveMeasured(measured));
      setSaved({ answers });
      // The same answers are another measurement once others were saved in between.
      latest.current = null;
    },
  };
}
