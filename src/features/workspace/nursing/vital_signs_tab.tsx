import { useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineInfo from '~icons/ic/outline-info';
import type { MeasurementItem } from '../../../../contract/measurements/readings';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { addressOf, type FormMap, mapAt, type Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { keeperOf } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { PageBody } from '../../../core/ui/pages/page_body';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { measurementTypeLabel, takenReading } from '../../measurements/readings/measurement_types';
import { preferGlucoseUnit, preferredUnit } from '../../measurements/readings/preferred_unit';
import { rereadMeasurements } from '../../measurements/reread_measurements';
import { bedsidePage, changeNotes } from './bedside_notes';
import styles from './nursing.module.css';
import { tellAbout } from './tell_about';
import {
  dangerousValue,
  evaluations,
  isDangerous,
  type JudgedReading,
  judgeReadings,
  readVitals,
  refusalProblems,
  type VitalName,
  vitalField,
  vitalNames,
  waitingSince,
  whyRefused,
} from './vital_readings';

interface VitalSignsTabProps {
  patientId: string;
  label: string;
  notes: FormMap;
}

const place = ['vitals'];

/** What an earlier try has sent without hearing of it. */
const sentBefore = (notes: FormMap) => (mapAt(notes.values(), place).sent ?? []) as MeasurementItem[];

const showProblems = (notes: FormMap, problems: Problems) =>
  notes.showProblems(
    Object.fromEntries(Object.entries(problems).map(([name, problem]) => [addressOf(place, name), problem])),
  );

/** A round of vital signs. Only what the backend has kept leaves its field. */
export function VitalSignsTab({ patientId, label, notes }: VitalSignsTabProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const page = usePage();
  const [isInMilligrams, setInMilligrams] = useState(() => {
    const { isInMilligrams: typedSo = preferredUnit('BLOOD_GLUCOSE') === 'mg/dL' } = mapAt(
      notes.values(),
      place,
    );
    return typedSo === true;
  });
  // Until then the form says why the request has failed.
  const [isAnswered, setAnswered] = useState(true);
  const [judged, setJudged] = useState<JudgedReading[]>([]);
  const problems = useStore(notes.state, (state) => state.problems);
  const glucoseUnit = isInMilligrams ? 'mg/dL' : 'mmol/L';
  const wrong = vitalNames.filter((name) => problems[addressOf(place, name)]);

  const readingText = ({ item }: JudgedReading) =>
    `${measurementTypeLabel(pickLocalized, item.type)} ${takenReading(item)}`;
  const dangers = judged.filter(isDangerous).map(readingText);
  const concerns = [
    dangers.length > 0 && `${dangers.join(', ')}. ${text(dangerousValue)}`,
    wrong.length > 0 &&
      `${pickLocalized('Non enregistré : ', 'Not saved: ')}${wrong.map((name) => text(vitalField(name).label)).join(', ')}`,
  ].filter(Boolean);

  async function saveVitalSigns() {
    const typed = mapAt(notes.values(), place);
    const { readings, problems: unreadable } = readVitals(typed, glucoseUnit, sentBefore(notes));
    showProblems(notes, unreadable);
    setAnswered(readings.length === 0);
    if (readings.length === 0) {
      if (Object.keys(unreadable).length > 0) return;
      showMessageSnack(pickLocalized('Saisissez au moins une valeur.', 'Enter at least one value.'));
      return;
    }
    const keepNotes = keeperOf(notes, bedsidePage(patientId));
    const items = readings.map(({ item }) => item);
    changeNotes(notes, 'vitals', { sent: items });
    const tell = tellAbout(label, page);
    // Who is still here sees why.
    const tellOfFailure = () =>
      tell(pickLocalized('Constantes non enregistrées.', 'Vital signs not saved.'), { onlyWhoLeft: true });
    const request = callAppRpc('record_measurements', { p_patient: patientId, p_items: items });
    request.catch(tellOfFailure);
    const answers = judgeReadings(readings, await request);
    const kept = answers.filter(({ isKept }) => isKept);
    const emptied = kept.flatMap(({ fields }) => fields.map((name) => [name, undefined]));
    const sent = answers.filter(({ isKept, reason }) => !isKept && reason === null).map(({ item }) => item);
    changeNotes(notes, 'vitals', { ...Object.fromEntries(emptied), sent });
    keepNotes();
    showProblems(notes, { ...unreadable, ...refusalProblems(answers) });
    setJudged(answers);
    setAnswered(true);
    if (answers.some(isDangerous)) tell(text(dangerousValue));
    else if (kept.length < answers.length) tellOfFailure();
    else tell(pickLocalized('Constantes enregistrées.', 'Vital signs saved.'));
    void rereadMeasurements(holders, patientId);
  }

  const switchUnit = () => {
    setInMilligrams(!isInMilligrams);
    changeNotes(notes, 'vitals', { isInMilligrams: !isInMilligrams });
    preferGlucoseUnit(isInMilligrams ? 'mmol/L' : 'mg/dL');
  };

  const field = (name: VitalName) => <VitalField notes={notes} name={name} unit={vitalField(name).unit} />;
  return (
    <PageBody wide>
      <TaskForm
        submitLabel={pickLocalized('Enregistrer les constantes', 'Save vital signs')}
        refusal={isAnswered && concerns.length > 0 ? concerns.join(' ') : null}
        onSubmit={saveVitalSigns}
      >
        <WaitingNote notes={notes} />
        <div className={styles.vitals}>
          {field('temperature')}
          <Pair>
            {field('systolic')}
            {field('diastolic')}
          </Pair>
          {field('pulse')}
          {field('breathing')}
          {field('saturation')}
          <div className={styles.withUnit}>
            <VitalField notes={notes} name="glucose" beside={{ isInMilligrams }} />
            <OutlinedButton label={glucoseUnit} onPress={switchUnit} />
          </div>
          <Pair>
            {field('weight')}
            {field('height')}
          </Pair>
          <Pair>
            {field('head')}
            {field('arm')}
          </Pair>
          <Pair>
            {field('pain')}
            {field('glasgow')}
          </Pair>
          {field('urine')}
        </div>
        <p className={styles.note}>
          {pickLocalized(
            "Chaque mesure est enregistrée avec la date, l'heure, votre nom et l'unité. Les valeurs ne sont jamais modifiées.",
            'Each reading is saved with date, time, your name and unit. Values are never changed.',
          )}
        </p>
        <p className={styles.note}>
          {pickLocalized(
            'Autres observations : notez-les dans les transmissions.',
            'Other observations: write them in the handoff.',
          )}
        </p>
      </TaskForm>
      {judged.length > 0 && (
        <Card>
          {judged.map((reading) => (
            <ListRow
              key={reading.item.client_id}
              leading={reading.isKept ? evaluations.icon(reading.evaluation) : <IcOutlineInfo />}
              tone={reading.isKept ? evaluations.tone(reading.evaluation) : 'orange'}
              title={readingText(reading)}
              subtitle={text(
                reading.isKept ? evaluations.wording(reading.evaluation) : whyRefused(reading.reason),
              )}
            />
          ))}
        </Card>
      )}
    </PageBody>
  );
}

/** What was typed on an earlier round, or before the network went. */
function WaitingNote({ notes }: { notes: FormMap }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const since = useStore(notes.state, ({ values }) => waitingSince(mapAt(values, place)));
  if (since === null) return null;
  const typed = format.dateTime(new Date(since));
  return (
    <InfoNote icon={<IcOutlineInfo />} tone="orange">
      {pickLocalized(
        `Pas encore enregistré. Les valeurs gardent l'heure de leur saisie : ${typed}.`,
        `Not saved yet. The values keep the time at which they were typed: ${typed}.`,
      )}
    </InfoNote>
  );
}

const Pair = ({ children }: { children: ReactNode }) => <div className={styles.pair}>{children}</div>;

interface VitalFieldProps {
  notes: FormMap;
  name: VitalName;
  unit?: string;
  /** Without it the figure would come back as another one. */
  beside?: JsonMap;
}

function VitalField({ notes, name, unit, beside }: VitalFieldProps) {
  const text = useWording();
  const value = useStore(notes.state, ({ values }) => textOf(mapAt(values, place)[name]));
  const problem = useStore(notes.state, ({ problems }) => problems[addressOf(place, name)]);
  return (
    <DecimalInputField
      label={text(vitalField(name).label)}
      suffix={unit}
      error={problem && text(problem)}
      value={value}
      onChange={(typed) => {
        // What is typed anew is a reading of its own, even with the same figures.
        const sent = sentBefore(notes).filter(({ type }) => type !== vitalField(name).type);
        const typedAt = { ...mapAt(notes.values(), [...place, 'typedAt']), [name]: Date.now() };
        changeNotes(notes, 'vitals', { ...beside, [name]: typed, typedAt, sent });
      }}
    />
  );
}
