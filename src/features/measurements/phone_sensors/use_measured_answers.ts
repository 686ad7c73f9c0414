import { useRef, useState } from 'react';
import type { Outcome } from '../readings/outcome_note';
import type { Measured } from './sensor_sessions';
import { saveMeasured } from './use_measured';

/** Saves what somebody tells or marks herself: once, until she changes something in it. */
export function useMeasuredAnswers<Answers>(measure: (answers: Answers) => Measured) {
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const [savedText, setSavedText] = useState<string | null>(null);
  /** Tried again without a change, it is still the same measurement. */
  const latest = useRef<{ text: string; measured: Measured } | null>(null);
  return {
    /** What has become of the answers that were saved last. */
    outcome,
    isSaved: (answers: Answers): boolean => JSON.stringify(answers) === savedText,
    async save(answers: Answers): Promise<void> {
      const text = JSON.stringify(answers);
      const measured = latest.current?.text === text ? latest.current.measured : measure(answers);
      latest.current = { text, measured };
      setOutcome(await saveMeasured(measured));
      setSavedText(text);
      // The same answers are another measurement once others were saved in between.
      latest.current = null;
    },
  };
}
