import type {
  ActivityReportRequests,
  ActivityReportRow,
  IndicatorKind,
  IndicatorRow,
  SummaryRequest,
  SummaryRow,
} from '../../contract/activity_reports';
import { providerState } from '../assistant/requests';
import type { Caller } from '../engine/caller';
import type { Requests } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { reportFor } from './reports';

type Language = SummaryRequest['locale'];

const openings: Record<Language, [kind: IndicatorKind, words: string][]> = {
  fr: [
    ['done', 'Réalisé'],
    ['validated', 'Validé'],
    ['action', 'À faire'],
    ['late', 'En retard'],
  ],
  en: [
    ['done', 'Done'],
    ['validated', 'Validated'],
    ['action', 'To do'],
    ['late', 'Late'],
  ],
};

const labelIn = (language: Language, { label_fr, label_en }: IndicatorRow): string =>
  language === 'en' ? label_en : label_fr;

/** Every number in it stands in the report. */
function sentences({ indicators }: ActivityReportRow, language: Language): string[] {
  const colon = language === 'en' ? ':' : '\u00a0:';
  return openings[language].flatMap(([kind, words]) => {
    const figures = (indicators ?? []).filter((each) => each.kind === kind && Number(each.value) > 0);
    const named = figures.map((each) => `${labelIn(language, each).toLowerCase()} (${each.value})`);
    return named.length > 0 ? [`${words}${colon} ${named.join(', ')}.`] : [];
  });
}

/** What a model adds to the bare list: what has changed most since the period before. */
function comparison({ indicators }: ActivityReportRow, language: Language): string[] {
  const change = ({ value, previous }: IndicatorRow) => Math.abs(Number(value) - Number(previous));
  const [most] = (indicators ?? [])
    .filter((each) => each.scope === 'period' && change(each) > 0)
    .sort((one, other) => change(other) - change(one));
  if (!most) return [];
  const label = labelIn(language, most).toLowerCase();
  return language === 'en'
    ? [`The largest change concerns ${label}: ${most.value}, after ${most.previous} in the previous period.`]
    : [
        `Le plus grand changement\u00a0: ${label}, ${most.value} après ${most.previous} à la période précédente.`,
      ];
}

function summaryOf(world: World, caller: Caller, { from, to, org, locale }: SummaryRequest): SummaryRow {
  const report = reportFor(world, caller, { p_from: from, p_to: to, p_org: org });
  const state = providerState(world);
  if (state === 'FAILING') throw new Refusal('RETRY_LATER', 503);
  const nothing = locale === 'en' ? 'Nothing was recorded.' : "Rien n'a été enregistré.";
  const text = sentences(report, locale);
  const isWritten = state === 'WORKING';
  if (isWritten) text.push(...comparison(report, locale));
  return {
    text: text.join(' ') || nothing,
    ai: isWritten,
    note: isWritten ? null : 'AI_NOT_ENABLED',
  };
}

export const summaryRequests: Requests<ActivityReportRequests> = {
  'POST /reports/activity/summary': ({ body }, caller, _tables, world) => summaryOf(world, caller, body),
  'POST /reports/facility/summary'({ body }, caller, _tables, world) {
    caller.must(body.org !== null);
    return summaryOf(world, caller, body);
  },
};
