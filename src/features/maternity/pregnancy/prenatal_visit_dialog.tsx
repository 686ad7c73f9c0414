import { useQueryClient } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { PrenatalVisit, PrenatalVisitRow } from '../../../../contract/maternity/pregnancies';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { noteOfObservation, withoutTrueTime } from '../../../core/form/observation_note';
import { pressure, vital } from '../../../core/patient/vital_questions';
import { usePickLocalized } from '../../../core/text/language';
import { fetalHeartNote, pressureNote } from './danger_notes';
import { withFacts } from './in_words';
import { addToRecord, explainPregnancy, idOf, rowsIn } from './pregnancies';
import { type FormOfPregnancyProps, pregnancyForms, saysSomething } from './pregnancy_forms';

/** Nobody has asked, or looked. */
const notSaid = 'NOT_SAID';

const yesOrNo = {
  true: ['Oui', 'Yes'],
  false: ['Non', 'No'],
  [notSaid]: ['Pas demandé', 'Not asked'],
} as const;

const isYes = { true: true, false: false, [notSaid]: null } as const;

const askedTexts = {
  urine_protein: ['Protéinurie (bandelette)', 'Urine protein (dipstick)'],
  complaints: ['Plaintes de la mère', "Mother's complaints"],
  exams_requested: ['Examens demandés', 'Tests requested'],
  treatments: ['Traitements', 'Treatments'],
} as const;

const movements = ['Mouvements fœtaux perçus', 'Fetal movements felt'] as const;
const oedema = ['Œdèmes', 'Oedema'] as const;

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
  pressureNote,
  {
    kind: 'decimal',
    name: 'fundal_height_cm',
    label: ['Hauteur utérine', 'Fundal height'],
    unit: 'cm',
  },
  vital('fetal_heart_rate', 'HEART_RATE', { label: ['Bruits du cœur fœtal', 'Fetal heart rate'] }),
  fetalHeartNote,
  {
    kind: 'select',
    look: 'chips',
    name: 'fetal_movements',
    label: movements,
    options: yesOrNo,
    assumed: notSaid,
  },
  {
    kind: 'note',
    icon: <IcRoundWarningAmber />,
    tone: 'red',
    text: [
      "À partir de 24 semaines, c'est une urgence : écoutez le cœur du fœtus et prévenez un médecin maintenant.",
      'From 24 weeks on this is an emergency: listen to the heart of the fetus and tell a doctor now.',
    ],
    when: ({ fetal_movements }) => fetal_movements === 'false',
  },
  { kind: 'select', look: 'chips', name: 'edema', label: oedema, options: yesOrNo, assumed: notSaid },
  { kind: 'text', name: 'urine_protein', label: askedTexts.urine_protein },
  { kind: 'text', name: 'complaints', label: askedTexts.complaints, lines: 2 },
  { kind: 'text', name: 'observations', label: 'Observations', lines: 3 },
  { kind: 'text', name: 'exams_requested', label: askedTexts.exams_requested, lines: 2 },
  { kind: 'text', name: 'treatments', label: askedTexts.treatments, lines: 2 },
  { kind: 'date', name: 'next_visit_on', label: ['Prochaine consultation', 'Next visit'] },
] as const satisfies Questions;

const written = (value: number | null): string => String(value ?? '');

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
      isReady={({ fetal_movements, edema, ...seen }) =>
        [fetal_movements, edema].some((answer) => answer !== notSaid) || saysSomething(seen)
      }
      explain={explainPregnancy}
      save={async (answers, sending) => {
        const { urine_protein, complaints, exams_requested, treatments } = answers;
        const fetal_movements = isYes[answers.fetal_movements];
        const edema = isYes[answers.edema];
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
            urine_protein,
            complaints,
            observations: withFacts(pickLocalized, answers.observations, [
              [movements, fetal_movements],
              [oedema, edema],
              [askedTexts.urine_protein, urine_protein],
              [askedTexts.complaints, complaints],
              [askedTexts.exams_requested, exams_requested],
              [askedTexts.treatments, treatments],
            ]),
            exams_requested,
            treatments,
            next_visit_on: answers.next_visit_on ?? '',
            fetal_movements,
            edema,
          },
        );
      }}
    />
  );
}
