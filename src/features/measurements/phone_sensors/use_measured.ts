import { useState } from 'react';
import { useStore } from 'zustand';
import { toAppError } from '../../../core/errors/app_error';
import { type Explain, failureSentence, Refusal } from '../../../core/errors/refusal';
import { createFormMap } from '../../../core/form/form_map';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import type { Wording } from '../../../core/text/wording';
import { useWork } from '../../../core/ui/pages/use_work';
import { judgeReading, markGrave } from '../readings/judge_reading';
import type { Outcome } from '../readings/outcome_note';
import { measurementRejectionText } from '../readings/rejection_text';
import type { Measuring } from './phone_measure_page';
import { enqueueSensorSession, type Measured } from './sensor_sessions';

export const explainRefused: Explain = (failure) =>
  failure instanceof Refusal ? measurementRejectionText(failure.message) : failureSentence(failure);

const isOnlyUnheard = (failure: unknown): boolean => toAppError(failure).kind === 'network';

/** Sends a measurement; answers what has become of it, and fails where it was refused or couldn't be kept. */
export async function saveMeasured({ session, reading }: Measured): Promise<Outcome> {
  const { verdicts, failure, sessionFailure } = await enqueueSensorSession(
    session,
    reading ? [await markGrave(reading)] : [],
  );
  const unsent = reading ? failure : sessionFailure;
  if (unsent && !isOnlyUnheard(unsent)) throw unsent;
  const [verdict] = verdicts;
  if (reading && verdict?.status === 'REJECTED') throw new Refusal(verdict.reason ?? '');
  const meaning = reading ? await judgeReading(reading, verdict?.evaluation) : { evaluation: null };
  // What a value means comes before where the rest of it is.
  const isWaiting =
    unsent !== null || (!meaning.evaluation && sessionFailure !== null && isOnlyUnheard(sessionFailure));
  return { ...meaning, isWaiting };
}

export const waitsOnPhone: Wording = [
  'Enregistrée sur le téléphone, envoi au retour du réseau.',
  'Saved on the phone, sent when the network is back.',
];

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
  /** Which result was to be saved: a failure says nothing of the next one. */
  const [tried, setTried] = useState<Result | null>(null);
  const [step, setStep] = useState<Step>('still');
  const canSave = result != null && isGood(result) && !outcome;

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
    problem: canSave && tried === result && failure !== null ? explainRefused(failure) : null,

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
        setTried(result);
        const become = await saveMeasured(result);
        markSaved();
        setOutcome(become);
      }),
  };
}
