import type { CycleFlag } from '../../contract/maternity/cycle';
import type { PregnancyGap } from '../../contract/maternity/pregnancies';
import type { World } from '../engine/world';
import { cycleReportOf } from './cycle';
import { pregnanciesOf } from './overview';

/** How many months of cycles it looks at. */
const months = 6;

const written = (day: string | null): string =>
  day === null
    ? 'inconnue'
    : new Intl.DateTimeFormat('fr', { dateStyle: 'long', timeZone: 'UTC' }).format(Date.parse(day));

const counted = (count: number, one: string, several: string): string =>
  `${count} ${count === 1 ? one : several}`;

const gaps: Record<PregnancyGap, string> = {
  LMP_DATE: 'La date des dernières règles manque.',
  EDD: "La date prévue d'accouchement manque.",
  GRAVIDA: 'La gestité ou la parité manque.',
  NO_PRENATAL_VISIT: "Il n'y a eu aucune consultation prénatale.",
  NEXT_VISIT_PASSED: 'La date de la prochaine consultation est dépassée.',
  NO_POSTNATAL_VISIT: "Il n'y a eu aucune consultation postnatale.",
};

/** What a professional should know of the latest pregnancy: what endangers somebody, what is missing, where it stands. */
export function prenatalSummary(world: World, patientId: string) {
  const [pregnancy] = pregnanciesOf(world, patientId);
  if (!pregnancy) return { observations: ['Aucune grossesse dans ce dossier.'] };
  const {
    gestational_days: term,
    risk_factors: risks,
    newborns,
    alerts,
    missing,
    visits,
    status,
  } = pregnancy;
  if (status !== 'ONGOING' && status !== 'DELIVERED')
    return { observations: ["Aucune grossesse en cours. La dernière s'est terminée sans accouchement."] };
  const isDelivered = status === 'DELIVERED';
  const weeks = term === null ? 'terme inconnu' : `${Math.trunc(term / 7)} SA + ${term % 7} j`;
  const latest = visits?.[0];
  const afterwards = pregnancy.postnatal?.[0];
  /** What was written down; its lines become one sentence. */
  const seen = (when: string, ...texts: (string | null | undefined)[]) => {
    const text = texts.filter(Boolean).join(' ; ').replaceAll('\n', ' ; ');
    return text ? [`${when} : ${text}`] : [];
  };
  return {
    alerts: alerts?.map(({ why }) => why) ?? [],
    checks: missing?.flatMap((code) => gaps[code] ?? []) ?? [],
    observations: [
      isDelivered
        ? `Accouchement à ${weeks}, ${counted(newborns?.length ?? 0, 'nouveau-né', 'nouveau-nés')}.`
        : `Grossesse en cours, ${weeks}. Date prévue : ${written(pregnancy.edd)}.`,
      ...(risks?.length ? [`Facteurs de risque : ${risks.join(', ')}.`] : []),
      `${counted(visits?.length ?? 0, 'consultation prénatale', 'consultations prénatales')}.`,
      ...seen('À la dernière', latest?.observations),
      ...seen("À l'accouchement", pregnancy.delivery?.mother_outcome),
      ...seen('Après la naissance', afterwards?.mother_observations, afterwards?.newborn_observations),
    ],
  };
}

const flagSentences: Record<CycleFlag, (value: number | null) => string> = {
  SHORT_CYCLE: (days) => `Un cycle n'a duré que ${days} jours.`,
  LONG_CYCLE: (days) => `Un cycle a duré ${days} jours.`,
  IRREGULAR: (days) => `Vos cycles varient de ${days} jours.`,
  LONG_PERIOD: (days) => `Des règles ont duré ${days} jours.`,
  HEAVY_FLOW: (days) => `Le flux était abondant pendant ${counted(days ?? 0, 'jour', 'jours')}.`,
  NO_PERIOD: (days) => `Vous n'avez pas noté de règles depuis ${days} jours.`,
  LATE: (days) => `Vos règles ont ${counted(days ?? 0, 'jour', 'jours')} de retard.`,
};

/** The same for a woman's own cycles. */
export function cycleInsight(world: World, patientId: string) {
  const report = cycleReportOf(world, patientId, months);
  const { periods, flags, next_start, avg_cycle } = report;
  if (!report.days?.length) {
    return { observations: ["Vous n'avez encore noté aucun jour de règles : il n'y a rien à expliquer."] };
  }
  const alerts = flags?.flatMap(({ code, value }) => flagSentences[code]?.(value) ?? []) ?? [];
  return {
    alerts,
    orientation: flags?.some(({ code }) => code !== 'LATE') ? 'CONTACT_YOUR_DOCTOR' : null,
    observations: [
      `${counted(periods?.length ?? 0, 'période de règles notée', 'périodes de règles notées')} en ${months} mois.`,
      avg_cycle === null
        ? 'Il faut au moins deux périodes de règles pour connaître la durée de vos cycles.'
        : `Vos cycles durent ${avg_cycle} jours en moyenne.`,
      `Prochaines règles attendues : ${written(next_start)}. C'est une estimation.`,
    ],
  };
}
