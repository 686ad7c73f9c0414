import { queryOptions } from '@tanstack/react-query';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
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

/** In weeks and days, as every birth card has it. */
export const gestationText = (days: number): string => `${Math.trunc(days / 7)}\u00a0SA ${days % 7}\u00a0j`;

/** The birth in one line. */
export function birthSummary(pickLocalized: PickLocalized, info: BirthInfoRow): string {
  const { gestational_age_days: age, birth_weight_g: weight, birth_length_cm: length } = info;
  const score = (value: number | null) => value ?? '—';
  const parts = [
    age != null && `${pickLocalized('Âge gestationnel', 'Gestational age')} ${gestationText(age)}`,
    info.preterm && pickLocalized('prématuré(e)', 'preterm'),
    weight != null && `${weight}\u00a0g`,
    length != null && `${length}\u00a0cm`,
    info.apgar_1 != null && `Apgar ${info.apgar_1}/${score(info.apgar_5)}/${score(info.apgar_10)}`,
    info.corrected_age_days != null &&
      `${pickLocalized('âge corrigé', 'corrected age')} ${formatChildAge(pickLocalized, info.corrected_age_days)}`,
    age == null &&
      weight == null &&
      pickLocalized('Non renseignée — touchez pour compléter', 'Not filled in — tap to complete'),
  ];
  return parts.filter(Boolean).join(' · ');
}
