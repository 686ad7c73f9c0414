import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineInfo from '~icons/ic/outline-info';
import { toAppError } from '../../../core/errors/app_error';
import { addressOf, type FormMap, mapAt, type Problems } from '../../../core/form/form_map';
import { keeperOf } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { preferredUnit } from '../../../core/patient/preferred_unit';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { PageBody } from '../../../core/ui/pages/page_body';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { AnsweredReadings, type ReadingMeaning } from '../../measurements/readings/answered_readings';
import { isSureOf } from '../../measurements/readings/ask_again';
import { judgeUnsent, markGrave } from '../../measurements/readings/judge_reading';
import { BedsideOutbox } from '../../measurements/readings/measurement_outbox';
import { measurementTypeLabel, takenReading } from '../../measurements/readings/measurement_types';
import { useReadingsHere } from '../../measurements/readings/readings_here';
import { UnsentReadings } from '../../measurements/readings/unsent_readings';
import { bedsidePage, changeNotes } from './bedside_notes';
import styles from './nursing.module.css';
import { tellAbout } from './tell_about';
import { VitalFields } from './vital_fields';
import {
  dangerousUnsent,
  dangerousValue,
  evaluations,
  isDangerous,
  type JudgedReading,
  judgeReadings,
  readVitals,
  refusalProblems,
  type VitalReading,
  vitalField,
  vitalNames,
  vitalsPlace,
  waitingSince,
  whyRefused,
} from './vital_readings';

interface VitalSignsTabProps {
  patientId: string;
  label: string;
  notes: FormMap;
}

const showProblems = (notes: FormMap, problems: Problems) =>
  notes.showProblems(
    Object.fromEntries(
      Object.entries(problems).map(([name, problem]) => [addressOf(vitalsPlace, name), problem]),
    ),
  );

/** A round of vital signs. It lies on this phone before it is sent; what was refused comes back into its field. */
export function VitalSignsTab({ patientId, label, notes }: VitalSignsTabProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const page = usePage();
  const [isInMilligrams, setInMilligrams] = useState(() => {
    const { isInMilligrams: typedSo = preferredUnit('BLOOD_GLUCOSE') === 'mg/dL' } = mapAt(
      notes.values(),
      vitalsPlace,
    );
    return typedSo === true;
  });
  const [judged, setJudged] = useState<JudgedReading[]>([]);
  // Until then the form says why they couldn't be kept or sent.
  const [isAnswered, setAnswered] = useState(true);
  const waiting = useReadingsHere(patientId)?.waiting ?? [];
  /** The readings of the latest round: what this phone says of them stands beside the button. */
  const [latest, setLatest] = useState<string[]>([]);
  const problems = useStore(notes.state, (state) => state.problems);
  const wrong = vitalNames.filter((name) => problems[addressOf(vitalsPlace, name)]);

  const readingText = ({ item }: Pick<VitalReading, 'item'>) =>
    `${measurementTypeLabel(pickLocalized, item.type)} ${takenReading(item)}`;
  const concern = (dangers: readonly string[], meaning: Wording) =>
    dangers.length > 0 && `${dangers.join(', ')}. ${text(meaning)}`;
  const concerns = [
    concern(judged.filter(isDangerous).map(readingText), dangerousValue),
    concern(
      waiting
        .filter(({ client_id, evaluation }) => evaluation && latest.includes(client_id))
        .map((item) => readingText({ item })),
      dangerousUnsent,
    ),
    wrong.length > 0 &&
      `${pickLocalized('Non enregistré : ', 'Not saved: ')}${wrong.map((name) => text(vitalField(name).label)).join(', ')}`,
  ].filter(Boolean);

  async function saveVitalSigns() {
    const typed = mapAt(notes.values(), vitalsPlace);
    const { readings, problems: unreadable } = readVitals(typed, isInMilligrams ? 'mg/dL' : 'mmol/L');
    showProblems(notes, unreadable);
    setJudged([]);
    setAnswered(readings.length === 0);
    if (readings.length === 0) {
      if (Object.keys(unreadable).length > 0) return;
      showMessageSnack(pickLocalized('Saisissez au moins une valeur.', 'Enter at least one value.'));
      return;
    }
    const keepNotes = keeperOf(notes, bedsidePage(patientId));
    const tell = tellAbout(label, page);
    const change = (fields: VitalReading['fields'], value: (name: string) => unknown) => {
      changeNotes(notes, 'vitals', Object.fromEntries(fields.map((name) => [name, value(name)])));
      keepNotes();
    };
    const entries = readings.map(({ item }) => ({ ...item, _patient: patientId, _label: label }));
    if (!(await isSureOf(entries))) return;
    await BedsideOutbox.addAll(await Promise.all(entries.map(markGrave)));
    setLatest(entries.map(({ client_id }) => client_id));
    change(
      readings.flatMap(({ fields }) => fields),
      () => undefined,
    );
    const isHeard = () => isPageOnTop(page);
    const { verdicts, failure } = await BedsideOutbox.sendNow(entries, isHeard);
    const answers = judgeReadings(readings, verdicts);
    const refused = answers.filter(({ isKept }) => !isKept);
    setJudged(answers);
    if (isHeard() && refused.length > 0) {
      // What has been typed meanwhile stays.
      const now = mapAt(notes.values(), vitalsPlace);
      const empty = refused.flatMap(({ fields }) => fields).filter((name) => !now[name]);
      change(empty, (name) => typed[name]);
      showProblems(notes, { ...unreadable, ...refusalProblems(answers) });
    }
    if (failure !== null && toAppError(failure).kind !== 'network') throw failure;
    setAnswered(true);
    const judgedHere = failure === null ? [] : await Promise.all(entries.map(judgeUnsent));
    if (judgedHere.some((evaluation, index) => evaluation && !verdicts[index]))
      tell(text(dangerousUnsent), { onlyWhoLeft: true });
    else if (answers.some(isDangerous)) tell(text(dangerousValue), { onlyWhoLeft: true });
    else if (failure !== null) {
      tell(
        pickLocalized(
          'Constantes gardées sur ce téléphone : elles partent dès que le réseau revient.',
          'Vital signs kept on this phone: they will be sent once there is a network.',
        ),
      );
    } else if (refused.length > 0) {
      // Who is still here sees why.
      tell(pickLocalized('Constantes non enregistrées.', 'Vital signs not saved.'), { onlyWhoLeft: true });
    } else tell(pickLocalized('Constantes enregistrées.', 'Vital signs saved.'));
  }

  return (
    <PageBody wide>
      <AnsweredReadings
        patientId={patientId}
        Meaning={MeaningAtBed}
        saidBeside={isAnswered ? latest : undefined}
      />
      <TaskForm
        submitLabel={pickLocalized('Enregistrer les constantes', 'Save vital signs')}
        refusal={isAnswered && concerns.length > 0 ? concerns.join(' ') : null}
        onSubmit={saveVitalSigns}
      >
        <p className={styles.note}>
          {pickLocalized(
            "Chaque mesure est enregistrée avec la date, l'heure, votre nom et l'unité. Les valeurs ne sont jamais modifiées.",
            'Each reading is saved with date, time, your name and unit. Values are never changed.',
          )}
        </p>
        <WaitingNote notes={notes} />
        <VitalFields notes={notes} isInMilligrams={isInMilligrams} onUnit={setInMilligrams} />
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
              title={reading.status}
              subtitle={
                <>
                  {reading.reason}
                  <span>
                    {`\n${readingText(reading)}. `}
                    {text(
                      reading.isKept ? evaluations.wording(reading.evaluation) : whyRefused(reading.reason),
                    )}
                  </span>
                </>
              }
            />
          ))}
        </Card>
      )}
      <UnsentReadings patientId={patientId} />
    </PageBody>
  );
}

/** What readings mean that were taken on earlier rounds, or are still on this phone. */
function MeaningAtBed({ evaluation, isWaiting, children }: ReadingMeaning) {
  const text = useWording();
  return (
    <InfoNote icon={evaluations.icon(evaluation)} tone={evaluations.tone(evaluation)}>
      {children}
      <p>{text(isWaiting ? dangerousUnsent : evaluations.wording(evaluation))}</p>
    </InfoNote>
  );
}

/** What was typed on an earlier round, and never saved. */
function WaitingNote({ notes }: { notes: FormMap }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const since = useStore(notes.state, ({ values }) => waitingSince(mapAt(values, vitalsPlace)));
  if (since == null) return null;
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
