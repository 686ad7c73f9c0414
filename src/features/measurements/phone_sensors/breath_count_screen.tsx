import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundSave from '~icons/ic/round-save';
import IcRoundTimer from '~icons/ic/round-timer';
import { useActivePatientId } from '../../../core/account/active_patient';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { failureSentence, Refusal } from '../../../core/errors/refusal';
import { createFormMap } from '../../../core/form/form_map';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useWork } from '../../../core/ui/pages/use_work';
import { MeasurementOutbox } from '../readings/measurement_outbox';
import { type Outcome, OutcomeNote } from '../readings/outcome_note';
import { measurementRejectionText } from '../readings/rejection_text';
import { type FinishedCount, fewestBreaths, finishBreathCount } from './breath_count';
import styles from './breath_count.module.css';
import { BreathCounter } from './breath_counter';
import { ProvenanceBadge } from './provenance_badge';
import { enqueueSensorSession } from './sensor_sessions';

const saved: Wording = ['Enregistrée dans le dossier.', 'Saved in the record.'];
const waits: Wording = [
  'Enregistrée sur le téléphone, envoi au retour du réseau.',
  'Saved on the phone, sent when the network is back.',
];

/** Somebody watches the chest and taps at each breath in; the phone keeps the time. */
export function BreathCountScreen() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  return (
    <SimplePage
      title={pickLocalized('Smart Respiratory — respiration', 'Smart Respiratory — breathing')}
      extra={<ActingForBanner />}
    >
      <InfoNote icon={<IcOutlineInfo />} tone="orange">
        {pickLocalized(
          "Comptage des respirations : observez la poitrine (ou le ventre d'un bébé) au repos et touchez le bouton à CHAQUE inspiration. Ce n'est pas un diagnostic.",
          "Breath counting: watch the chest (or a baby's belly) at rest and tap the button at EACH breath in. This is not a diagnosis.",
        )}
      </InfoNote>
      {patientId ? <PatientBreaths key={patientId} patientId={patientId} /> : <OwnRecord />}
    </SimplePage>
  );
}

function PatientBreaths({ patientId }: { patientId: string }) {
  const keptAs = `breath_count ${patientId}`;
  const kept = useKeptAnswers(keptAs);
  return kept ? <BreathCount patientId={patientId} kept={kept} keptAs={keptAs} /> : <Spinner />;
}

interface BreathCountProps {
  patientId: string;
  /** A count that had ended and wasn't saved when the page was lost. */
  kept: JsonMap;
  keptAs: string;
}

/** When the count that runs has begun. */
type Step = number | 'still' | 'interrupted';

function BreathCount({ patientId, kept, keptAs }: BreathCountProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [form] = useState(() => createFormMap({}, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const count = useStore(form.state, ({ values }) => (values.count ?? null) as FinishedCount | null);
  const [seconds, setSeconds] = useState<'30' | '60'>('60');
  const [step, setStep] = useState<Step>('still');
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const { isBusy, failure, run } = useWork();

  function show(next?: FinishedCount) {
    form.change({ count: next });
    // Nobody is asked about what can't be saved.
    if (!next || next.breaths < fewestBreaths) markSaved();
  }

  function startBreathCount() {
    show();
    setOutcome(null);
    setStep(performance.now());
  }

  async function saveBreathCount({ session, reading }: FinishedCount) {
    const { verdicts, failure: unsent } = await enqueueSensorSession(session, [reading]);
    if (unsent && toAppError(unsent).kind !== 'network') throw unsent;
    const [verdict] = verdicts;
    if (verdict?.status === 'REJECTED') {
      void MeasurementOutbox.forgetRefused([reading.client_id]);
      throw new Refusal(verdict.reason ?? '');
    }
    markSaved();
    setOutcome(unsent ? 'waits' : { evaluation: verdict?.evaluation ?? null });
  }

  if (typeof step === 'number') {
    return (
      <BreathCounter
        seconds={Number(seconds)}
        startedAt={step}
        onEnd={(taps) => {
          show(finishBreathCount(patientId, Number(seconds), taps));
          setStep('still');
        }}
        onInterrupted={() => setStep((now) => (typeof now === 'number' ? 'interrupted' : now))}
      />
    );
  }
  const explain = failure instanceof Refusal ? measurementRejectionText(failure.message) : null;
  const canSave = count !== null && count.breaths >= fewestBreaths && !outcome;
  const start = {
    label: pickLocalized('Démarrer le chronomètre', 'Start the timer'),
    icon: <IcRoundTimer />,
    disabled: isBusy,
    onPress: startBreathCount,
  };
  return (
    <>
      {step === 'interrupted' && (
        <ErrorBanner
          message={pickLocalized(
            "Le comptage s'est arrêté, car cette page n'était plus affichée : recommencez.",
            'The count stopped because this page was no longer shown: start again.',
          )}
        />
      )}
      {count && <BreathResult count={count} />}
      {outcome && <OutcomeNote outcome={outcome} saved={saved} waits={waits} />}
      <SegmentedChoice
        label={pickLocalized('Durée', 'Duration')}
        options={[
          { value: '30', label: pickLocalized('30 secondes', '30 seconds') },
          { value: '60', label: pickLocalized('60 secondes (recommandé)', '60 seconds (recommended)') },
        ]}
        value={seconds}
        onChange={setSeconds}
      />
      <BottomBar>
        {canSave && failure !== null && <ErrorBanner message={text(explain ?? failureSentence(failure))} />}
        {canSave ? <OutlinedButton {...start} /> : <PrimaryButton {...start} />}
        {canSave && (
          <PrimaryButton
            label={pickLocalized('Enregistrer', 'Save')}
            icon={<IcRoundSave />}
            busy={isBusy}
            onPress={() => void run(() => saveBreathCount(count))}
          />
        )}
      </BottomBar>
    </>
  );
}

function BreathResult({ count }: { count: FinishedCount }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { ratePerMin, regularityCv, breaths, seconds, reading } = count;
  const regularity = regularityCv === null ? null : Math.round(Math.max(0, 1 - regularityCv) * 100);
  return (
    <div className={styles.result}>
      <p className={styles.rate}>
        {Math.round(ratePerMin)} {pickLocalized('respirations/min', 'breaths/min')}
      </p>
      <ProvenanceBadge category="E_MANUAL" />
      <p>
        {breaths} {pickLocalized('inspirations en', 'breaths in')} {seconds} s
        {regularity !== null &&
          ` · ${pickLocalized('régularité observée', 'observed regularity')} ${regularity} %`}
      </p>
      <p>{format.moment(reading.measured_at)}</p>
      {breaths < fewestBreaths && (
        <ErrorBanner
          message={pickLocalized(
            "Trop peu d'inspirations notées : recommencez.",
            'Too few breaths recorded: start again.',
          )}
        />
      )}
    </div>
  );
}
