import { queryOptions } from '@tanstack/react-query';
import { create } from 'zustand';
import {
  type CycleFlag,
  type CycleFlagRow,
  type CycleRecommendation,
  usualCycle,
} from '../../../../contract/maternity/cycle';
import { callAppRpc } from '../../../core/backend/backend';
import { requireJsonMap } from '../../../core/backend/json_map';
import type { Wording } from '../../../core/text/wording';

export const reportSpans = [2, 3, 6] as const;

const firstSpan = 3;

/** How many past months the report covers. */
export const cycleReportMonthsProvider = create(() => ({ months: firstSpan as number }));

export const startWithFirstSpan = (): void => cycleReportMonthsProvider.setState({ months: firstSpan });

/** The signed-in woman's logged days, and what the backend makes of them. */
export const cycleReportProvider = (months: number) =>
  queryOptions({
    queryKey: ['cycle_report', months],
    queryFn: async () => requireJsonMap(await callAppRpc('cycle_report', { p_months: months })),
    staleTime: 0,
  });

const flagSentences: Readonly<Record<CycleFlag, (value: number | null, limit: number | null) => Wording>> = {
  SHORT_CYCLE: (value, limit) => [
    `Cycle court : ${value} jours (repère : au moins ${limit} jours).`,
    `Short cycle: ${value} days (reference: at least ${limit} days).`,
  ],
  LONG_CYCLE: (value, limit) => [
    `Cycle long : ${value} jours (repère : au plus ${limit} jours).`,
    `Long cycle: ${value} days (reference: at most ${limit} days).`,
  ],
  IRREGULAR: (value, limit) => [
    `Cycles irréguliers : écart de ${value} jours entre le plus court et le plus long (repère : ${limit} jours au plus).`,
    `Irregular cycles: ${value} days between shortest and longest (reference: at most ${limit} days).`,
  ],
  LONG_PERIOD: (_value, limit) => [`Règles de plus de ${limit} jours.`, `Periods longer than ${limit} days.`],
  HEAVY_FLOW: (value) => [
    `Flux abondant noté ${value} jour(s) sur la période.`,
    `Heavy flow logged on ${value} day(s) in the period.`,
  ],
  NO_PERIOD: (value) => [`Pas de règles depuis ${value} jours.`, `No period for ${value} days.`],
  LATE: (value) => [
    `Règles en retard de ${value} jour(s) par rapport à la date prévue.`,
    `Period ${value} day(s) late compared with the expected date.`,
  ],
};

/** What the backend found that should be looked at; a sign that only a newer one knows is shown by its code. */
export const cycleFlagText = ({ code, value, limit }: CycleFlagRow): Wording =>
  (Object.hasOwn(flagSentences, code) && flagSentences[code]?.(value, limit)) || code;

const recommendations: Readonly<Record<CycleRecommendation, Wording>> = {
  recoStartLogging: [
    'Cochez les jours de vos règles chaque mois : après deux cycles, les estimations deviennent plus fiables.',
    'Log your period days each month: after two cycles, the estimates become more reliable.',
  ],
  recoMoreData: [
    `Encore peu de données : les estimations utilisent un cycle de ${usualCycle} jours par défaut.`,
    `Little data so far: estimates use a default ${usualCycle}-day cycle.`,
  ],
  recoRegular: [
    'Vos cycles sont dans les repères habituels. Continuez à les noter.',
    'Your cycles are within the usual range. Keep logging them.',
  ],
  recoSeeDoctor: [
    'Un ou plusieurs signaux sont à faire vérifier : parlez-en à votre médecin, à une sage-femme ou à un gynécologue.',
    'One or more signs should be checked: talk to your doctor, a midwife or a gynaecologist.',
  ],
  recoPregnancyTest: [
    'En cas de retard, si une grossesse est possible, faites un test de grossesse et consultez.',
    'If your period is late and pregnancy is possible, take a pregnancy test and see a professional.',
  ],
  recoAnemia: [
    'Des règles longues ou abondantes peuvent causer une anémie (fatigue, essoufflement) : consultez.',
    'Long or heavy periods can cause anaemia (tiredness, breathlessness): see a professional.',
  ],
  recoNotContraception: [
    "Estimations indicatives (méthode du calendrier) : ce n'est pas une méthode de contraception.",
    'Indicative estimates (calendar method): this is not a contraception method.',
  ],
};

/** It stands beside the fertile days, wherever those are shown. */
export const besideFertileDays = 'recoNotContraception';

export const cycleRecommendationText = (key: CycleRecommendation): Wording =>
  (Object.hasOwn(recommendations, key) && recommendations[key]) || key;
