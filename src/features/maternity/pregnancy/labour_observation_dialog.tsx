import { useQueryClient } from '@tanstack/react-query';
import type {
  LabourObservation,
  LabourObservationKind,
  LabourObservationRow,
  LabourValue,
} from '../../../../contract/maternity/pregnancies';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { noteOfObservation, withoutTrueTime } from '../../../core/form/observation_note';
import { textOf } from '../../../core/form/text_answer';
import { filledIn, pressure, vital } from '../../../core/patient/vital_questions';
import { usePickLocalized } from '../../../core/text/language';
import { fetalHeartNote, pressureNote, pulseAndFeverNote } from './danger_notes';
import { addToRecord, explainPregnancy, idOf, rowsIn } from './pregnancies';
import { type FormOfPregnancyProps, pregnancyForms, saysSomething } from './pregnancy_forms';
import { labourObservationKinds } from './pregnancy_words';

const usual: LabourObservationKind = 'MATERNAL_VITALS';

/** What is measured for each kind of observation; others have a note alone. */
const valuesOf = {
  MATERNAL_VITALS: ['bp_systolic', 'bp_diastolic', 'heart_rate', 'temperature'],
  CERVIX: ['dilation_cm'],
  CONTRACTIONS: ['contractions_per_10min'],
  FETAL_HEART: ['fetal_heart_rate'],
} as const satisfies Partial<Record<LabourObservationKind, readonly LabourValue[]>>;

const measuredKinds = Object.keys(valuesOf) as (keyof typeof valuesOf)[];

/** What was typed for another kind stays in sight: it is saved too. */
const forKind =
  (wanted: keyof typeof valuesOf) =>
  ({ kind = usual, ...values }: JsonMap): boolean =>
    kind === wanted || valuesOf[wanted].some((name) => textOf(values[name]) !== '');

const inLabel = { isUnitInLabel: true } as const;

const questions = [
  {
    kind: 'select',
    name: 'kind',
    label: 'Observation',
    options: labourObservationKinds.options,
    assumed: usual,
  },
  {
    kind: 'row',
    when: forKind('MATERNAL_VITALS'),
    items: pressure(['bp_systolic', 'bp_diastolic'], ['TA sys (mmHg)', 'TA dia (mmHg)'], inLabel),
  },
  pressureNote,
  {
    kind: 'row',
    when: forKind('MATERNAL_VITALS'),
    items: [
      vital('heart_rate', 'HEART_RATE', { label: ['Pouls (bpm)', 'Pulse (bpm)'], ...inLabel }),
      vital('temperature', 'BODY_TEMPERATURE', {
        label: ['Température (°C)', 'Temperature (°C)'],
        ...inLabel,
      }),
    ],
  },
  pulseAndFeverNote,
  {
    kind: 'decimal',
    name: 'dilation_cm',
    label: ['Dilatation (cm)', 'Dilation (cm)'],
    when: forKind('CERVIX'),
  },
  {
    kind: 'decimal',
    name: 'contractions_per_10min',
    label: 'Contractions / 10 min',
    when: forKind('CONTRACTIONS'),
  },
  vital('fetal_heart_rate', 'HEART_RATE', {
    label: ['RCF (bpm)', 'FHR (bpm)'],
    ...inLabel,
    when: forKind('FETAL_HEART'),
  }),
  fetalHeartNote,
  { kind: 'text', name: 'note', label: 'Note', lines: 3 },
  {
    kind: 'note',
    text: [
      'Reste dans « Grossesse ». Pour la relève, écrivez aussi dans « Transmissions ».',
      'Stays under “Pregnancy”. For the next shift, also write in “Handoffs”.',
    ],
    when: ({ kind }) => kind === 'HANDOVER',
  },
] as const satisfies Questions;

const isSame = (row: LabourObservationRow, sent: LabourObservation): boolean => {
  const values = Object.entries(row.obs_values ?? {});
  return (
    row.kind === sent.p_kind &&
    withoutTrueTime(row.note ?? '') === sent.p_note &&
    values.length === Object.keys(sent.p_values).length &&
    values.every(([name, value]) => sent.p_values[name as LabourValue] === value)
  );
};

/** One look at a woman in labour. The backend files it under the time at which it arrives. */
export function LabourObservationDialog({ patientId, label, pregnancy, ...kept }: FormOfPregnancyProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const pregnancyId = idOf(pregnancy);
  return (
    <FormDialog
      {...kept}
      stays
      title={pregnancyForms.label(pickLocalized, 'labour')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      subject={label}
      questions={questions}
      isReady={({ kind: _kind, ...seen }) => saysSomething(seen)}
      explain={explainPregnancy}
      save={async ({ kind, note, ...numbers }, sending) => {
        const trueNote = await noteOfObservation(sending, pickLocalized);
        const all = filledIn(numbers);
        // A request holds one kind. The chosen one comes last, with the note.
        for (const each of new Set([...measuredKinds.filter((other) => other !== kind), kind])) {
          const names: readonly LabourValue[] =
            each in valuesOf ? valuesOf[each as keyof typeof valuesOf] : [];
          const p_values = Object.fromEntries(
            names.flatMap((name) => (all[name] === undefined ? [] : [[name, all[name]]])),
          );
          const observation = { p_kind: each, p_note: each === kind ? note : '', p_values };
          if (!saysSomething({ ...p_values, note: observation.p_note })) continue;
          await sending.steps.once(each, observation, () =>
            addToRecord(
              patientId,
              sending,
              holders,
              {
                rowsOf: rowsIn(pregnancyId, ({ labour }) => labour),
                isSame,
                madeAt: ({ observed_at }) => observed_at,
                create: (sent: LabourObservation) =>
                  callAppRpc('add_labour_observation', {
                    p_pregnancy: pregnancyId,
                    ...sent,
                    p_note: trueNote(sent.p_note),
                  }),
              },
              observation,
            ),
          );
        }
      }}
    />
  );
}
