import { useQuery } from '@tanstack/react-query';
import { readAnswers } from '../../../core/form/answers';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { typedEarlier } from '../../../core/form/typed_earlier';
import { type DatedMoment, momentOf } from '../../../core/offline/written_moment';
import { localNow, localTime } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import type { Wording } from '../../../core/text/wording';
import { labelled } from '../../../core/text/wording';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { SliderField } from '../../../core/ui/fields/slider_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { stepperQuestion } from '../monitoring/stepper_row';
import { type Outcome, OutcomeNote } from '../readings/outcome_note';
import { earlierSessionsProvider } from './earlier_sessions';
import { PhoneMeasurePage } from './phone_measure_page';
import { RecentNights } from './recent_nights';
import { SensorSessionOutbox } from './sensor_sessions';
import { noteNight, overlappingNight, type SleepAnswers } from './sleep_night';
import { explainRefused, waitsOnPhone } from './use_measured';
import { useMeasuredAnswers } from './use_measured_answers';

const saved: Wording = ['Nuit enregistrée.', 'Night saved.'];

const feelingOf = (value: unknown): number => (typeof value === 'number' ? value : 3);

function FeelingField() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('feeling');
  const feeling = feelingOf(value);
  const question = pickLocalized(
    'Ressenti au réveil (1 = très mauvais, 5 = très bon)',
    'How you felt on waking (1 = very bad, 5 = very good)',
  );
  return (
    <SliderField
      label={labelled(pickLocalized, question, feeling)}
      min={1}
      max={5}
      value={feeling}
      onChange={change}
    />
  );
}

const questions = [
  {
    kind: 'row',
    items: [
      { kind: 'time', name: 'bedtime', label: ['Coucher', 'Bedtime'], required: true },
      { kind: 'time', name: 'wakeUp', label: ['Lever', 'Wake-up'], required: true },
    ],
  },
  stepperQuestion({
    name: 'awakenings',
    label: ['Réveils pendant la nuit', 'Awakenings during the night'],
    start: 0,
    least: 0,
    most: Number.POSITIVE_INFINITY,
    step: 1,
  }),
  { kind: 'own', name: 'feeling', view: <FeelingField />, read: feelingOf },
] as const satisfies Questions;

const usualNight: SleepAnswers = {
  bedtime: '22:30',
  wakeUp: '06:30',
  awakenings: 0,
  feeling: 3,
};

/** Somebody notes how she has slept; the phone measures nothing. */
export const SleepJournalScreen = () => (
  <PhoneMeasurePage
    title={['Smart Sleep — sommeil', 'Smart Sleep — sleep']}
    notice={[
      'Journal du sommeil déclaré. Le téléphone ne permet pas de diagnostiquer une apnée du sommeil : parlez à votre médecin en cas de ronflements forts, pauses respiratoires ou somnolence.',
      'Self-reported sleep diary. A phone cannot diagnose sleep apnoea: talk to your doctor about loud snoring, breathing pauses or sleepiness.',
    ]}
  >
    {(patientId) => <SleepJournal key={patientId} patientId={patientId} />}
  </PhoneMeasurePage>
);

function SleepJournal({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const nights = useQuery(earlierSessionsProvider(patientId, 'SLEEP_DIARY'));
  /** What was typed yesterday tells of the night before. */
  const nightOf = (answers: SleepAnswers, typed: DatedMoment | null) =>
    noteNight(patientId, answers, typed ? localTime(momentOf(typed.at, typed)) : localNow());
  const { outcome, isSaved, save } = useMeasuredAnswers(nightOf);

  /** Asks before a night is noted for hours that another one has already, also one that still waits on this phone. */
  async function isAnother(answers: SleepAnswers, typed: DatedMoment | null): Promise<boolean> {
    const waiting = (await SensorSessionOutbox.read()).filter(
      ({ _patient, kind }) => _patient === patientId && kind === 'SLEEP_DIARY',
    );
    const noted = overlappingNight(nightOf(answers, typed).session, [...waiting, ...(nights.data ?? [])]);
    if (!noted) return true;
    const from = format.moment(noted.started_at);
    const until = format.moment(noted.ended_at);
    return confirmAction({
      title: pickLocalized('Cette nuit est déjà notée', 'This night is already noted'),
      text: pickLocalized(
        `${from} – ${until}. L'enregistrer une deuxième fois ?`,
        `${from} – ${until}. Save it a second time?`,
      ),
      confirmLabel: pickLocalized('Enregistrer', 'Save'),
    });
  }

  return (
    <>
      <FormTask
        name="sleep_night"
        about={patientId}
        ofNow
        questions={[...questions, { kind: 'own', view: <SavedNight isSaved={isSaved} outcome={outcome} /> }]}
        start={usualNight}
        isReady={(answers) => !isSaved(answers)}
        isSure={(answers, typedAt) => isAnother(answers, typedEarlier(typedAt))}
        submitLabel={pickLocalized('Enregistrer la nuit', 'Save the night')}
        explain={explainRefused}
        save={(answers, { typedAt }) => save(answers, typedEarlier(typedAt))}
        onSaved={() => {}}
      />
      <AsyncContent name={pickLocalized('Dernières nuits', 'Recent nights')} of={nights}>
        {(rows) => rows.length > 0 && <RecentNights nights={rows} />}
      </AsyncContent>
    </>
  );
}

interface SavedNightProps {
  outcome: Outcome | null;
  isSaved: (answers: SleepAnswers) => boolean;
}

/** Says what has become of the night, as long as nobody has changed anything in it since. */
function SavedNight({ outcome, isSaved }: SavedNightProps) {
  const isStill = useFormResult((values) => isSaved(readAnswers(questions, values)));
  return outcome && isStill && <OutcomeNote outcome={outcome} saved={saved} waits={waitsOnPhone} />;
}
