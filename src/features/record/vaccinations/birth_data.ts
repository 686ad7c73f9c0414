import { queryOptions } from '@tanstack/react-query';
import type { BirthInfoRow, BirthRecordParams } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import type { AnswersTo } from '../../../core/form/answers';
import type { Questions } from '../../../core/form/form_item';
import { grams, vital } from '../../../core/patient/vital_questions';
import { formatChildAge } from '../../../core/text/child_age';
import type { PickLocalized } from '../../../core/text/language';

export const nothingKnown: BirthInfoRow = {
  gestational_age_days: null,
  preterm: null,
  birth_weight_g: null,
  birth_length_cm: null,
  birth_head_circ_cm: null,
  apgar_1: null,
  apgar_5: null,
  apgar_10: null,
  corrected_age_days: null,
  neonatal_history: null,
};

/** What is known of somebody's birth; the backend may leave out the rest. */
export const birthInfoProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['birth_info', patientId],
    queryFn: async (): Promise<BirthInfoRow> => ({
      ...nothingKnown,
      ...(await callAppRpc('birth_info', { p_patient: patientId })),
    }),
  });

/** The birth in one line. */
export function birthSummary(pickLocalized: PickLocalized, info: BirthInfoRow): string {
  const { gestational_age_days: age, birth_weight_g: weight, birth_length_cm: length } = info;
  const score = (value: number | null) => value ?? '—';
  const parts = [
    age !== null &&
      `${pickLocalized('Âge gestationnel', 'Gestational age')} ${Math.trunc(age / 7)}\u00a0SA ${age % 7}\u00a0j`,
    info.preterm && pickLocalized('prématuré(e)', 'preterm'),
    weight !== null && `${weight}\u00a0g`,
    length !== null && `${pickLocalized(String(length).replace('.', ','), String(length))}\u00a0cm`,
    info.apgar_1 !== null && `Apgar ${info.apgar_1}/${score(info.apgar_5)}/${score(info.apgar_10)}`,
    info.corrected_age_days !== null &&
      `${pickLocalized('âge corrigé', 'corrected age')} ${formatChildAge(pickLocalized, info.corrected_age_days)}`,
    age === null &&
      weight === null &&
      pickLocalized('Non renseignée — touchez pour compléter', 'Not filled in — tap to complete'),
  ];
  return parts.filter(Boolean).join(' · ');
}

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
  gestational_age_days: weeks === null ? null : weeks * 7 + (days ?? 0),
});
