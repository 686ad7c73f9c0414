import { useQueryClient } from '@tanstack/react-query';
import type {
  InfantFeeding,
  NewbornRow,
  PostnatalVisit,
  PostnatalVisitRow,
} from '../../../../contract/maternity/pregnancies';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { entriesOf } from '../../../core/form/answer_list';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { missingAnswer } from '../../../core/form/form_problems';
import { noteOfObservation, withoutTrueTime } from '../../../core/form/observation_note';
import { textOf } from '../../../core/form/text_answer';
import { filledIn, grams, pressure, vital } from '../../../core/patient/vital_questions';
import { formatDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { SelectField } from '../../../core/ui/fields/select_field';
import { newbornNote, pressureNote, pulseAndFeverNote } from './danger_notes';
import { deathNote } from './death_note';
import { valuesText, withFacts } from './in_words';
import { addToRecord, explainPregnancy, idOf, rowsIn } from './pregnancies';
import { type FormOfPregnancyProps, pregnancyForms, saysSomething } from './pregnancy_forms';

const notSaid = 'NOT_SAID';

const feedings: Readonly<Record<InfantFeeding | typeof notSaid, Wording>> = {
  [notSaid]: ['Alimentation non précisée', 'Feeding not specified'],
  EXCLUSIVE_BREASTFEEDING: ['Allaitement exclusif', 'Exclusive breastfeeding'],
  MIXED: ['Mixte', 'Mixed'],
  FORMULA: ['Lait artificiel', 'Formula'],
  OTHER: ['Autre', 'Other'],
};

/** What is measured of a child is only asked where there is one. */
const hasNewborn = ({ newborns }: JsonMap): boolean => entriesOf(newborns).length > 0;

/** Of twins neither was looked at. */
const motherAlone = 'MOTHER_ALONE';

/** The child that was looked at; of twins she says which, or one would get the other's weight. */
function lookedAt({ newborns, newborn_patient_id: chosen }: JsonMap): string | null {
  const all = entriesOf<NewbornRow>(newborns);
  const only = all.length === 1 ? all[0] : all.find(({ patient_id }) => patient_id === chosen);
  return only?.patient_id ?? null;
}

/** Whether anything was seen of a child. */
const saysOfChild = ({ newborn_observations, ...values }: JsonMap): boolean =>
  [newborn_observations, ...newbornValues.map((name) => values[name])].some((value) => textOf(value) !== '');

const newbornValues = ['nb_temperature', 'nb_heart_rate', 'nb_respiratory_rate', 'nb_weight_g'] as const;

const advice = ['Conseils donnés', 'Advice given'] as const;
const nextCheck = ['Prochain contrôle', 'Next check'] as const;
const feedingLabel = ['Alimentation', 'Feeding'] as const;

const questions = [
  { kind: 'text', name: 'mother_observations', label: ['État de la mère', "Mother's condition"], lines: 3 },
  { kind: 'row', items: pressure(['bp_systolic', 'bp_diastolic'], ['TA sys', 'TA dia']) },
  pressureNote,
  {
    kind: 'row',
    items: [
      vital('heart_rate', 'HEART_RATE'),
      vital('temperature', 'BODY_TEMPERATURE', { label: 'Temp. (°C)', isUnitInLabel: true }),
    ],
  },
  pulseAndFeverNote,
  { kind: 'own', name: 'delivered_at', read: textOf, view: null },
  { kind: 'own', name: 'newborns', read: (value: unknown) => entriesOf<NewbornRow>(value), view: null },
  {
    kind: 'own',
    name: 'newborn_patient_id',
    read: textOf,
    problems: (values): Problems =>
      hasNewborn(values) && !lookedAt(values) && saysOfChild(values)
        ? { newborn_patient_id: missingAnswer }
        : {},
    view: <NewbornChoice />,
  },
  {
    kind: 'text',
    name: 'newborn_observations',
    label: ['Observations du nouveau-né', 'Newborn observations'],
    lines: 3,
  },
  deathNote(({ mother_observations, newborn_observations }) => [mother_observations, newborn_observations]),
  {
    kind: 'row',
    when: hasNewborn,
    items: [
      vital('nb_temperature', 'BODY_TEMPERATURE', {
        label: ['Temp. bébé (°C)', 'Baby temp. (°C)'],
        isUnitInLabel: true,
      }),
      vital('nb_weight_g', 'BODY_WEIGHT', {
        label: ['Poids (g)', 'Weight (g)'],
        isUnitInLabel: true,
        inSmaller: grams,
      }),
    ],
  },
  {
    kind: 'row',
    when: hasNewborn,
    items: [
      vital('nb_heart_rate', 'HEART_RATE', { label: ['FC bébé', 'Baby HR'] }),
      vital('nb_respiratory_rate', 'RESPIRATORY_RATE', { label: ['FR bébé', 'Baby RR'] }),
    ],
  },
  newbornNote,
  {
    kind: 'select',
    name: 'feeding',
    label: feedingLabel,
    options: feedings,
    assumed: notSaid,
  },
  { kind: 'text', name: 'advice_given', label: advice, lines: 2 },
  {
    kind: 'consent',
    name: 'danger_signs_explained',
    label: ["Signes d'alerte expliqués à la mère", 'Warning signs explained to the mother'],
  },
  { kind: 'date', name: 'next_visit_on', label: nextCheck },
] as const satisfies Questions;

/** Which child was looked at, where there is one. */
function NewbornChoice() {
  const pickLocalized = usePickLocalized();
  const newborns = entriesOf<NewbornRow>(useFormField('newborns').value);
  const { value, error, change } = useFormField('newborn_patient_id');
  const title = pickLocalized('Nouveau-né', 'Newborn');
  if (newborns.length === 0) return null;
  return (
    <SelectField
      label={title}
      options={[
        ...(newborns.length > 1
          ? [{ value: motherAlone, label: pickLocalized('Aucun : la mère seule', 'None: the mother alone') }]
          : []),
        ...newborns.map(({ patient_id, label }) => ({ value: patient_id, label: label || title })),
      ]}
      value={value === motherAlone ? motherAlone : lookedAt({ newborns, newborn_patient_id: value })}
      onChange={change}
      error={error}
    />
  );
}

const isSame = (row: PostnatalVisitRow, sent: PostnatalVisit): boolean =>
  withoutTrueTime(row.mother_observations ?? '') === sent.mother_observations &&
  (row.newborn_observations ?? '') === sent.newborn_observations &&
  row.danger_signs_explained === sent.danger_signs_explained;

export function PostnatalVisitDialog({ patientId, label, pregnancy, ...kept }: FormOfPregnancyProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const pregnancyId = idOf(pregnancy);
  const newborns = pregnancy.newborns ?? [];
  return (
    <FormDialog
      {...kept}
      stays
      title={pregnancyForms.label(pickLocalized, 'postnatal')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      subject={label}
      questions={questions}
      start={{ newborns, delivered_at: pregnancy.delivery?.delivered_at ?? '' }}
      isReady={({ newborns: _born, delivered_at: _at, newborn_patient_id: _child, feeding, ...seen }) =>
        feeding !== notSaid || saysSomething(seen)
      }
      explain={explainPregnancy}
      save={async (answers, sending) => {
        const trueNote = await noteOfObservation(sending, pickLocalized);
        const { bp_systolic, bp_diastolic, heart_rate, temperature, feeding, next_visit_on } = answers;
        const { nb_temperature, nb_heart_rate, nb_respiratory_rate, nb_weight_g } = answers;
        const childId = lookedAt(answers);
        const child = newborns.find(({ patient_id }) => patient_id === childId);
        const mother_values = filledIn({ bp_systolic, bp_diastolic, heart_rate, temperature });
        const newborn_values = filledIn({ nb_temperature, nb_heart_rate, nb_respiratory_rate, nb_weight_g });
        await addToRecord(
          patientId,
          sending,
          holders,
          {
            rowsOf: rowsIn(pregnancyId, ({ postnatal }) => postnatal),
            isSame,
            madeAt: ({ visit_at }) => visit_at,
            create: (visit: PostnatalVisit) => {
              const p = { ...visit, mother_observations: trueNote(visit.mother_observations) };
              return callAppRpc('add_postnatal_visit', { p_pregnancy: pregnancyId, p });
            },
          },
          {
            mother_observations: withFacts(pickLocalized, answers.mother_observations, [
              [['Mesures', 'Measured'], valuesText(pickLocalized, mother_values)],
              [feedingLabel, feeding === notSaid ? null : feedings[feeding]],
              [advice, answers.advice_given],
              [nextCheck, next_visit_on && formatDateText(pickLocalized('fr', 'en'), next_visit_on)],
            ]),
            newborn_patient_id: childId,
            newborn_observations: withFacts(
              pickLocalized,
              answers.newborn_observations,
              child && saysOfChild(answers)
                ? [
                    [['Enfant', 'Child'], child.label],
                    [['Mesures', 'Measured'], valuesText(pickLocalized, newborn_values)],
                  ]
                : [],
            ),
            feeding: feeding === notSaid ? null : feeding,
            advice_given: answers.advice_given,
            danger_signs_explained: answers.danger_signs_explained,
            next_visit_on: next_visit_on ?? '',
            mother_values,
            newborn_values: childId ? newborn_values : {},
          },
        );
      }}
    />
  );
}
