import type { BirthInfoRow, BirthRecordParams } from '../../../../contract/record/vaccinations';
import type { AnswersTo } from '../../../core/form/answers';
import type { FormItem, Questions } from '../../../core/form/form_item';
import type { Change } from '../../../core/form/use_joined_changes';
import { grams, vital } from '../../../core/patient/vital_questions';
import { gestationText } from './birth_data';

export const birthQuestions = [
  {
    kind: 'note',
    text: [
      "D'après le carnet de santé ou le document de sortie de la maternité. Une saisie par un professionnel fait foi.",
      'From the health booklet or maternity discharge document. A professional entry prevails.',
    ],
  },
  {
    kind: 'row',
    items: [
      { kind: 'whole', name: 'weeks', label: ['Semaines (SA)', 'Weeks'] },
      { kind: 'whole', name: 'days', label: ['Jours', 'Days'] },
    ],
  },
  {
    kind: 'row',
    items: [
      {
        ...vital('birth_weight_g', 'BODY_WEIGHT', {
          label: ['Poids (g)', 'Weight (g)'],
          isUnitInLabel: true,
          inSmaller: grams,
        }),
        kind: 'whole',
      },
      vital('birth_length_cm', 'HEIGHT', { label: ['Taille (cm)', 'Length (cm)'], isUnitInLabel: true }),
      vital('birth_head_circ_cm', 'HEAD_CIRCUMFERENCE', {
        label: ['PC (cm)', 'HC (cm)'],
        isUnitInLabel: true,
      }),
    ],
  },
  {
    kind: 'row',
    items: [
      { kind: 'whole', name: 'apgar_1', label: 'Apgar 1\u00a0min' },
      { kind: 'whole', name: 'apgar_5', label: 'Apgar 5\u00a0min' },
      { kind: 'whole', name: 'apgar_10', label: 'Apgar 10\u00a0min' },
    ],
  },
  {
    kind: 'text',
    name: 'neonatal_history',
    label: ['Antécédents néonatals', 'Neonatal history'],
    lines: 3,
    most: 2000,
  },
] as const satisfies Questions;

type BirthAnswers = AnswersTo<typeof birthQuestions>;

export const knownBirth = ({
  gestational_age_days: age,
  preterm: _preterm,
  corrected_age_days: _corrected,
  ...known
}: BirthInfoRow): BirthAnswers => ({
  ...known,
  weeks: age && Math.trunc(age / 7),
  days: age && age % 7,
  neonatal_history: known.neonatal_history ?? '',
});

export const birthRecordOf = ({ weeks, days, ...answers }: BirthAnswers): BirthRecordParams => ({
  ...answers,
  gestational_age_days: weeks == null ? null : weeks * 7 + (days ?? 0),
});

const fields = birthQuestions.flatMap<FormItem>((item) => ('items' in item ? item.items : item));

/** Tells a parent what the other one has written meanwhile. */
export function describeBirth(name: keyof BirthRecordParams, value: string): Change {
  if (name === 'gestational_age_days')
    return { label: ['Âge gestationnel', 'Gestational age'], value: value && gestationText(Number(value)) };
  const field = fields.find((item) => 'name' in item && item.name === name);
  return { label: (field && 'label' in field && field.label) || name, value };
}
