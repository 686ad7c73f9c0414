import { queryOptions } from '@tanstack/react-query';
import type { GrowthIndicator, GrowthPoint } from '../../../../contract/measurements/growth';
import { callAppRpc } from '../../../core/backend/backend';
import { formatChildAge } from '../../../core/text/child_age';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

/** In the order of the selector and of the report. */
export const growthIndicators = vocabulary<GrowthIndicator>({
  WFA: ["Poids selon l'âge", 'Weight-for-age'],
  LHFA: ["Taille selon l'âge", 'Length/height-for-age'],
  HCFA: ["Périmètre crânien selon l'âge", 'Head circumference-for-age'],
  BFA: ["IMC selon l'âge", 'BMI-for-age'],
  WFL: ['Poids selon la longueur (< 2 ans)', 'Weight-for-length (< 2 years)'],
  WFH: ['Poids selon la taille (≥ 2 ans)', 'Weight-for-height (≥ 2 years)'],
});

export const growthCodes = Object.keys(growthIndicators.options) as GrowthIndicator[];

/** A child's measurements over the reference, as the backend has computed them. */
export const growthChartProvider = (patientId: string, indicator: GrowthIndicator) =>
  queryOptions({
    queryKey: ['growth_chart', patientId, indicator],
    queryFn: () => callAppRpc('growth_chart', { p_patient: patientId, p_indicator: indicator }),
  });

export const noDiagnosis: Wording = [
  "Un percentile bas ou élevé n'est pas un diagnostic : les résultats sont interprétés par un professionnel de santé.",
  'A low or high percentile is not a diagnosis: results are interpreted by a health professional.',
];

/** What is known of one point, line by line. */
export function pointFacts(pickLocalized: PickLocalized, format: Format, point: GrowthPoint): string[] {
  const { at, age_days, z, percentile, z_corrected, corrected_age_days, trajectory_change } = point;
  const score = pickLocalized('Score Z', 'Z-score');
  return [
    `${format.date(at)} · ${formatChildAge(pickLocalized, age_days)}`,
    z === null
      ? pickLocalized('Hors des limites de la référence OMS', 'Outside the WHO reference range')
      : `${score} ${z} · percentile ${percentile}`,
    ...(z_corrected === null
      ? []
      : [
          `${pickLocalized('Âge corrigé', 'Corrected age')} ${formatChildAge(pickLocalized, corrected_age_days)} : Z ${z_corrected}`,
        ]),
    ...(trajectory_change
      ? [pickLocalized('Changement de trajectoire à examiner', 'Trajectory change to review')]
      : []),
  ];
}
