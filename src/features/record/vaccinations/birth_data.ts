import { queryOptions } from '@tanstack/react-query';
import type { BirthInfoRow, BirthRecordParams } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { formatChildAge } from '../../../core/text/child_age';
import type { PickLocalized } from '../../../core/text/language';
import { parseDecimalField, parseWholeField } from '../../../core/text/numbers';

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

/** How the text of each field is read; all may stay empty. */
const readers = {
  weeks: parseWholeField,
  days: parseWholeField,
  birth_weight_g: parseWholeField,
  birth_length_cm: parseDecimalField,
  birth_head_circ_cm: parseDecimalField,
  apgar_1: parseWholeField,
  apgar_5: parseWholeField,
  apgar_10: parseWholeField,
};

export type BirthMeasure = keyof typeof readers;

/** The birth data as they are typed. */
export type TypedBirth = Record<BirthMeasure | 'neonatal_history', string>;

export function typedBirth(info: BirthInfoRow): TypedBirth {
  const { gestational_age_days: age } = info;
  const text = (value: number | null) => (value === null ? '' : String(value));
  return {
    weeks: text(age && Math.trunc(age / 7)),
    days: text(age && age % 7),
    birth_weight_g: text(info.birth_weight_g),
    birth_length_cm: text(info.birth_length_cm),
    birth_head_circ_cm: text(info.birth_head_circ_cm),
    apgar_1: text(info.apgar_1),
    apgar_5: text(info.apgar_5),
    apgar_10: text(info.apgar_10),
    neonatal_history: info.neonatal_history ?? '',
  };
}

const measures = Object.keys(readers) as BirthMeasure[];

/** The fields in which something stands that can't be read. */
export const unreadableIn = (typed: TypedBirth): BirthMeasure[] =>
  measures.filter((name) => typed[name].trim() !== '' && readers[name](typed[name]) === null);

export function birthRecordOf(typed: TypedBirth): BirthRecordParams {
  const read = (name: BirthMeasure) => readers[name](typed[name]);
  const weeks = read('weeks');
  return {
    gestational_age_days: weeks === null ? null : weeks * 7 + (read('days') ?? 0),
    birth_weight_g: read('birth_weight_g'),
    birth_length_cm: read('birth_length_cm'),
    birth_head_circ_cm: read('birth_head_circ_cm'),
    apgar_1: read('apgar_1'),
    apgar_5: read('apgar_5'),
    apgar_10: read('apgar_10'),
    neonatal_history: typed.neonatal_history.trim(),
  };
}
