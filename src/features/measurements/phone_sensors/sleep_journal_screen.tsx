import { useQuery } from '@tanstack/react-query';
import { readAnswers } from '../../../core/form/answers';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { SliderField } from '../../../core/ui/fields/slider_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { stepperQuestion } from '../monitoring/stepper_row';
import { type Outcome, OutcomeNote } from '../readings/outcome_note';
import { PhoneMeasurePage } from './phone_measure_page';
import { RecentNights } from './recent_nights';
import { noteNight, recentNightsProvider, type SleepAnswers } from './sleep_night';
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
    <SliderField label={`${question}\u00a0: ${feeling}`} min={1} max={5} value={feeling} onChange={change} />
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
  const nights = useQuery(recentNightsProvider(patientId));
  const { outcome, isSaved, save } = useMeasuredAnswers((answers: SleepAnswers) =>
    noteNight(patientId, answers),
  );
  return (
    <>
      <FormTask
        name="sleep_night"
        about={patientId}
        questions={questions}
        start={usualNight}
        isReady={(answers) => !isSaved(answers)}
        submitLabel={pickLocalized('Enregistrer la nuit', 'Save the night')}
        explain={explainRefused}
        save={save}
        onSaved={() => {}}
      >
        <SavedNight isSaved={isSaved} outcome={outcome} />
      </FormTask>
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
