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
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { SelectField } from '../../../core/ui/fields/select_field';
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

/** The child that was looked at: of twins she says which, or one would get the other's weight. Null without any. */
function lookedAt({ newborns, newborn_patient_id: chosen }: JsonMap): string | null {
  const [first, ...others] = entriesOf<NewbornRow>(newborns);
  if (!first) return null;
  return textOf(chosen) || (others.length === 0 ? first.patient_id : '');
}

const questions = [
  { kind: 'text', name: 'mother_observations', label: ['État de la mère', "Mother's condition"], lines: 3 },
  { kind: 'row', items: pressure(['bp_systolic', 'bp_diastolic'], ['TA sys', 'TA dia']) },
  {
    kind: 'row',
    items: [
      vital('heart_rate', 'HEART_RATE'),
      vital('temperature', 'BODY_TEMPERATURE', { label: 'Temp. (°C)', isUnitInLabel: true }),
    ],
  },
  { kind: 'own', name: 'newborns', read: (value: unknown) => entriesOf<NewbornRow>(value), view: null },
  {
    kind: 'own',
    name: 'newborn_patient_id',
    read: textOf,
    problems: (values): Problems => (lookedAt(values) === '' ? { newborn_patient_id: missingAnswer } : {}),
    view: <NewbornChoice />,
  },
  {
    kind: 'text',
    name: 'newborn_observations',
    label: ['Observations du nouveau-né', 'Newborn observations'],
    lines: 3,
  },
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
  {
    kind: 'select',
    name: 'feeding',
    label: ['Alimentation', 'Feeding'],
    options: feedings,
    assumed: notSaid,
  },
  { kind: 'text', name: 'advice_given', label: ['Conseils donnés', 'Advice given'], lines: 2 },
  {
    kind: 'consent',
    name: 'danger_signs_explained',
    label: ["Signes d'alerte expliqués à la mère", 'Warning signs explained to the mother'],
  },
  { kind: 'date', name: 'next_visit_on', label: ['Prochain contrôle', 'Next check'] },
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
      options={newborns.map(({ patient_id, label }) => ({ value: patient_id, label: label || title }))}
      value={lookedAt({ newborns, newborn_patient_id: value })}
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
      start={{ newborns }}
      isReady={({ newborns: _born, newborn_patient_id: _child, feeding, ...seen }) =>
        feeding !== notSaid || saysSomething(seen)
      }
      explain={explainPregnancy}
      save={async (answers, sending) => {
        const trueNote = await noteOfObservation(sending, pickLocalized);
        const { bp_systolic, bp_diastolic, heart_rate, temperature, feeding, next_visit_on } = answers;
        const { nb_temperature, nb_heart_rate, nb_respiratory_rate, nb_weight_g } = answers;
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
            mother_observations: answers.mother_observations,
            newborn_patient_id: lookedAt(answers),
            newborn_observations: answers.newborn_observations,
            feeding: feeding === notSaid ? null : feeding,
            advice_given: answers.advice_given,
            danger_signs_explained: answers.danger_signs_explained,
            next_visit_on: next_visit_on ?? '',
            mother_values: filledIn({ bp_systolic, bp_diastolic, heart_rate, temperature }),
            newborn_values: filledIn({ nb_temperature, nb_heart_rate, nb_respiratory_rate, nb_weight_g }),
          },
        );
      }}
    />
  );
}
