import { useQueryClient } from '@tanstack/react-query';
import type { PrenatalVisit, PrenatalVisitRow } from '../../../../contract/maternity/pregnancies';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { noteOfObservation, withoutTrueTime } from '../../../core/form/observation_note';
import { pressure, vital } from '../../../core/patient/vital_questions';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { addToRecord, explainPregnancy, idOf, rowsIn } from './pregnancies';
import { type FormOfPregnancyProps, pregnancyForms, saysSomething } from './pregnancy_forms';

/** A box that nobody has touched says neither yes nor no. */
const trueOrFalse = (value: unknown): boolean | null => (typeof value === 'boolean' ? value : null);

const questions = [
  vital('weight_kg', 'BODY_WEIGHT'),
  {
    kind: 'row',
    items: pressure(
      ['bp_systolic', 'bp_diastolic'],
      [
        ['TA systolique', 'Systolic BP'],
        ['diastolique', 'diastolic'],
      ],
    ),
  },
  {
    kind: 'decimal',
    name: 'fundal_height_cm',
    label: ['Hauteur utérine', 'Fundal height'],
    unit: 'cm',
  },
  vital('fetal_heart_rate', 'HEART_RATE', { label: ['Bruits du cœur fœtal', 'Fetal heart rate'] }),
  {
    kind: 'own',
    name: 'fetal_movements',
    read: trueOrFalse,
    view: <CheckField name="fetal_movements" label={['Mouvements fœtaux perçus', 'Fetal movements felt']} />,
  },
  {
    kind: 'own',
    name: 'edema',
    read: trueOrFalse,
    view: <CheckField name="edema" label={['Œdèmes', 'Oedema']} />,
  },
  { kind: 'text', name: 'urine_protein', label: ['Protéinurie (bandelette)', 'Urine protein (dipstick)'] },
  { kind: 'text', name: 'complaints', label: ['Plaintes de la mère', "Mother's complaints"], lines: 2 },
  { kind: 'text', name: 'observations', label: 'Observations', lines: 3 },
  { kind: 'text', name: 'exams_requested', label: ['Examens demandés', 'Tests requested'], lines: 2 },
  { kind: 'text', name: 'treatments', label: ['Traitements', 'Treatments'], lines: 2 },
  { kind: 'date', name: 'next_visit_on', label: ['Prochaine consultation', 'Next visit'] },
] as const satisfies Questions;

function CheckField({ name, label }: { name: string; label: Wording }) {
  const text = useWording();
  const { value, change } = useFormField(name);
  return <CheckRow label={text(label)} checked={value === true} onChange={change} />;
}

const written = (value: number | null): string => (value === null ? '' : String(value));

const isSame = (row: PrenatalVisitRow, sent: PrenatalVisit): boolean =>
  written(row.weight_kg) === sent.weight_kg &&
  written(row.bp_systolic) === sent.bp_systolic &&
  written(row.bp_diastolic) === sent.bp_diastolic &&
  written(row.fundal_height_cm) === sent.fundal_height_cm &&
  written(row.fetal_heart_rate) === sent.fetal_heart_rate &&
  withoutTrueTime(row.observations ?? '') === sent.observations &&
  (row.next_visit_on ?? '') === sent.next_visit_on;

export function PrenatalVisitDialog({ patientId, label, pregnancy, ...kept }: FormOfPregnancyProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const pregnancyId = idOf(pregnancy);
  return (
    <FormDialog
      {...kept}
      stays
      title={pregnancyForms.label(pickLocalized, 'prenatal')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      subject={label}
      questions={questions}
      isReady={saysSomething}
      explain={explainPregnancy}
      save={async ({ fetal_movements, edema, ...answers }, sending) => {
        const trueNote = await noteOfObservation(sending, pickLocalized);
        await addToRecord(
          patientId,
          sending,
          holders,
          {
            rowsOf: rowsIn(pregnancyId, ({ visits }) => visits),
            isSame,
            madeAt: ({ visit_at }) => visit_at,
            create: (visit: PrenatalVisit) => {
              const p = { ...visit, observations: trueNote(visit.observations) };
              return callAppRpc('add_prenatal_visit', { p_pregnancy: pregnancyId, p });
            },
          },
          {
            weight_kg: written(answers.weight_kg),
            bp_systolic: written(answers.bp_systolic),
            bp_diastolic: written(answers.bp_diastolic),
            fundal_height_cm: written(answers.fundal_height_cm),
            fetal_heart_rate: written(answers.fetal_heart_rate),
            urine_protein: answers.urine_protein,
            complaints: answers.complaints,
            observations: answers.observations,
            exams_requested: answers.exams_requested,
            treatments: answers.treatments,
            next_visit_on: answers.next_visit_on ?? '',
            fetal_movements,
            edema,
          },
        );
      }}
    />
  );
}
