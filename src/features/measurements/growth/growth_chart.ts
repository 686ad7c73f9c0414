import { queryOptions } from '@tanstack/react-query';
import type {
  GrowthChartAnswer,
  GrowthIndicator,
  GrowthPoint,
} from '../../../../contract/measurements/growth';
import { callAppRpc } from '../../../core/backend/backend';
import { formatChildAge } from '../../../core/text/child_age';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';
import { labelled, wordingText } from '../../../core/text/wording';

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
    // She may have measured the child since.
    staleTime: 0,
  });

export const noDiagnosis: Wording = [
  "Un percentile bas ou élevé n'est pas un diagnostic : les résultats sont interprétés par un professionnel de santé.",
  'A low or high percentile is not a diagnosis: results are interpreted by a health professional.',
];

type Reference = Pick<GrowthChartAnswer, 'preterm' | 'x_unit'>;

/** The standards begin with a birth at term: a child who came early can't be compared before the day on which she was due. */
const isBeforeTerm = ({ preterm, x_unit }: Reference, point: GrowthPoint): boolean =>
  preterm && x_unit === 'DAYS' && point.corrected_age_days === 0 && point.z_corrected == null;

/** Where a child stands on the curves: by the age since the day on which she was due, as long as that counts. */
export const placedPoints = ({ points, ...reference }: GrowthChartAnswer): GrowthPoint[] =>
  (points ?? []).flatMap((point) => {
    if (isBeforeTerm(reference, point)) return [];
    const { x, z_corrected, corrected_age_days } = point;
    return z_corrected == null ? point : { ...point, x: corrected_age_days ?? x };
  });

/** A child who came early seems to starve by the age since her birth. */
const beforeTerm: Wording = [
  'Avant le terme prévu : ce score ne compte pas encore',
  "Before the due date: this score doesn't count yet",
];

/** Her scores by both ages, line by line. */
export function scoreLines(pickLocalized: PickLocalized, reference: Reference, point: GrowthPoint): string[] {
  const { z, percentile, z_corrected, corrected_age_days } = point;
  return [
    z != null && `${pickLocalized('Score Z', 'Z-score')} ${z} · percentile ${percentile}`,
    z_corrected != null &&
      labelled(
        pickLocalized,
        `${pickLocalized('Âge corrigé', 'Corrected age')} ${formatChildAge(pickLocalized, corrected_age_days)}`,
        `Z ${z_corrected}`,
      ),
    z == null && pickLocalized('Hors des limites de la référence OMS', 'Outside the WHO reference range'),
    isBeforeTerm(reference, point) && wordingText(pickLocalized, beforeTerm),
  ].filter((line) => line !== false);
}

/** The same in one cell of the report. */
export function scoreCell(pickLocalized: PickLocalized, reference: Reference, point: GrowthPoint): string {
  const { z, percentile, z_corrected } = point;
  if (z == null) return '—';
  return [
    `${z} (${percentile} %)`,
    z_corrected != null && `${pickLocalized('corrigé', 'corrected')} ${z_corrected}`,
    isBeforeTerm(reference, point) && wordingText(pickLocalized, beforeTerm),
  ]
    .filter(Boolean)
    .join(' — ');
}

/** What is known of one point, line by line. */
export function pointFacts(
  pickLocalized: PickLocalized,
  format: Format,
  reference: Reference,
  point: GrowthPoint,
): string[] {
  const { at, age_days, trajectory_change } = point;
  return [
    `${format.date(at)} · ${formatChildAge(pickLocalized, age_days)}`,
    ...scoreLines(pickLocalized, reference, point),
    ...(trajectory_change
      ? [pickLocalized('Changement de trajectoire à examiner', 'Trajectory change to review')]
      : []),
  ];
}
