import { useState } from 'react';
import { useStore } from 'zustand';
import { toAppError } from '../../../core/errors/app_error';
import { failureSentence, Refusal } from '../../../core/errors/refusal';
import { createFormMap } from '../../../core/form/form_map';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import type { Wording } from '../../../core/text/wording';
import { useWork } from '../../../core/ui/pages/use_work';
import { MeasurementOutbox, type MeasurementOutboxEntry } from '../readings/measurement_outbox';
import type { Outcome } from '../readings/outcome_note';
import { measurementRejectionText } from '../readings/rejection_text';
import type { Measuring } from './phone_measure_page';
import { enqueueSensorSession, type WaitingSession } from './sensor_sessions';

/** A measurement that has ended, with what is sent of it. */
export interface Measured {
  session: WaitingSession;
  /** The value for the record, where there is one. */
  reading?: MeasurementOutboxEntry;
}

const explain = (failure: unknown): Wording =>
  failure instanceof Refusal ? measurementRejectionText(failure.message) : failureSentence(failure);

/** Sends a measurement; answers what has become of it, and fails where it was refused or couldn't be kept. */
async function saveMeasured({ session, reading }: Measured): Promise<Outcome> {
  const { verdicts, failure, sessionFailure } = await enqueueSensorSession(session, reading ? [reading] : []);
  const unsent = reading ? failure : sessionFailure;
  if (unsent && toAppError(unsent).kind !== 'network') throw unsent;
  const [verdict] = verdicts;
  if (reading && verdict?.status === 'REJECTED') {
    void MeasurementOutbox.forgetRefused([reading.client_id]);
    throw new Refusal(verdict.reason ?? '');
  }
  return unsent ? 'waits' : { evaluation: verdict?.evaluation ?? null };
}

const interrupted: Wording = [
  "La mesure s'est arrêtée, car cette page n'était plus affichée : recommencez.",
  'The measurement stopped because this page was no longer shown: start again.',
];

/** What a page does: it measures, or it doesn't, maybe because something went wrong. */
type Step = 'measuring' | 'still' | { wrong: Wording };

/**
 * What a page measures. The latest result can be saved once, and survives the loss of the page until then; nobody is
 * asked about one that is no good.
 */
export function useMeasured<Result extends Measured>(
  { kept, keptAs }: Measuring,
  isGood: (result: Result) => boolean,
) {
  const [form] = useState(() => createFormMap({}, kept.result ? { result: kept.result } : {}));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const result = useStore(form.state, ({ values }) => (values.result ?? null) as Result | null);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const { isBusy, failure, run } = useWork();
  const [step, setStep] = useState<Step>('still');
  const canSave = result !== null && isGood(result) && !outcome;

  /** Takes the place of the result before. */
  function show(next: Result | null): void {
    setOutcome(null);
    form.change({ result: next ?? undefined });
    if (!next || !isGood(next)) markSaved();
  }

  /** Does nothing once the measurement has ended: what measures is told to stop then as well. */
  const stop = (next: Step) => setStep((now) => (now === 'measuring' ? next : now));

  return {
    isMeasuring: step === 'measuring',
    /** Why the last measurement has come to nothing. */
    wrong: typeof step === 'object' ? step.wrong : null,
    result,
    outcome,
    canSave,
    isBusy,
    /** Why it couldn't be saved. */
    problem: canSave && failure !== null ? explain(failure) : null,

    start(): void {
      show(null);
      setStep('measuring');
    },
    end(next: Result): void {
      show(next);
      stop('still');
    },
    cancel: () => stop('still'),
    fail: (wrong: Wording) => setStep({ wrong }),
    /** Nobody could see the page any more; what came after that would be made up. */
    interrupt: () => stop({ wrong: interrupted }),
    /** Begins anew with something else to measure. */
    forget(): void {
      show(null);
      setStep('still');
    },

    save: () =>
      run(async () => {
        if (!result) return;
        const become = await saveMeasured(result);
        markSaved();
        setOutcome(become);
      }),
  };
}
