import type { ReportContent } from '../../core/pdf/report_pdf';
import { countedInEnglish, countedInFrench } from '../../core/text/counted';
import type { PickLocalized } from '../../core/text/language';
import type { SheetRows } from '../../core/text/sheet';
import type { Format } from '../../core/text/use_format';
import type { LoadedReport } from './activity_report';
import {
  activityReportHeaderLines,
  activityReportTitle,
  formatIndicatorValue,
  groupsOf,
  indicatorKinds,
  indicatorLabel,
} from './report_texts';

/** What the server would have written, from the same figures. */
export function localActivitySummary(
  pickLocalized: PickLocalized,
  format: Format,
  { indicators }: LoadedReport,
): string {
  const named = (code: string) => indicators.find((indicator) => indicator.code === code);
  const [done, patients] = ['c_done', 'c_unique'].map((code) => named(code)?.value ?? null);
  const urgent = indicators
    .filter(({ kind, value }) => (kind === 'action' || kind === 'late') && Number(value ?? 0) > 0)
    .map(
      (indicator) =>
        `${indicatorLabel(pickLocalized, indicator)} (${formatIndicatorValue(format, indicator.value)})`,
    )
    .join(', ');
  return [
    ...(typeof done === 'number' && typeof patients === 'number'
      ? [
          pickLocalized(
            `Sur cette période, vous avez réalisé ${countedInFrench(done, 'consultation')} auprès de ${countedInFrench(patients, 'patient unique', 'patients uniques')}.`,
            `Over this period, you completed ${countedInEnglish(done, 'consultation')} with ${countedInEnglish(patients, 'unique patient')}.`,
          ),
        ]
      : []),
    urgent
      ? pickLocalized(`Demande votre action : ${urgent}.`, `Needs your action: ${urgent}.`)
      : pickLocalized("Rien n'attend votre action.", 'Nothing is waiting for your action.'),
    pickLocalized(
      'Ces chiffres ne couvrent que ce qui a été enregistré dans Tuvela.',
      'These figures only cover what was recorded in Tuvela.',
    ),
  ].join(' ');
}

/** In place of the period before: today's figure says nothing about the period. */
const currentState = (pickLocalized: PickLocalized): string => pickLocalized('état actuel', 'current');

/** Begins with whose report it is, and of which days: once pasted, the table stands alone. */
export function activityReportRows(
  pickLocalized: PickLocalized,
  format: Format,
  loaded: LoadedReport,
): SheetRows {
  const cell = (value: number | string | null) => (value === null ? '' : formatIndicatorValue(format, value));
  return [
    [activityReportTitle(pickLocalized, loaded, loaded.report.profession)],
    ...activityReportHeaderLines(pickLocalized, format, loaded).map((line) => [line]),
    [
      'Code',
      pickLocalized('Indicateur', 'Indicator'),
      pickLocalized('Catégorie', 'Category'),
      pickLocalized('Valeur', 'Value'),
      pickLocalized('Période précédente', 'Previous period'),
      pickLocalized('Définition', 'Definition'),
    ],
    ...loaded.indicators.map((indicator) => [
      indicator.code,
      indicatorLabel(pickLocalized, indicator),
      indicatorKinds.label(pickLocalized, indicator.kind),
      cell(indicator.value),
      indicator.scope === 'period' ? cell(indicator.previous) : currentState(pickLocalized),
      indicator.definition,
    ]),
  ];
}

export function activityReportDocument(
  pickLocalized: PickLocalized,
  format: Format,
  loaded: LoadedReport,
  summary: { text: string; ai: boolean },
): ReportContent {
  const { report, indicators } = loaded;
  const title = activityReportTitle(pickLocalized, loaded, report.profession);
  const text = summary.text.trim();
  const drafted = pickLocalized(
    "Rédigée avec l'aide de l'IA à partir des chiffres ci-dessous, relue par le professionnel.",
    'Drafted with AI help from the figures below, reviewed by the professional.',
  );
  return {
    title,
    introLines: activityReportHeaderLines(pickLocalized, format, loaded),
    footerLabel: `Tuvela RDC — ${title}`,
    tableHeaders: [
      pickLocalized('Indicateur', 'Indicator'),
      pickLocalized('Valeur', 'Value'),
      pickLocalized('Période préc.', 'Previous'),
    ],
    sections: [
      ...(text === ''
        ? []
        : [
            {
              title: pickLocalized('Synthèse', 'Summary'),
              rows: [],
              lines: summary.ai ? [text, drafted] : [text],
            },
          ]),
      ...groupsOf(indicators).map(({ kind, indicators: group }) => ({
        title: indicatorKinds.label(pickLocalized, kind),
        lines: [],
        rows: group.map((indicator) => [
          indicatorLabel(pickLocalized, indicator),
          formatIndicatorValue(format, indicator.value),
          indicator.scope === 'period'
            ? formatIndicatorValue(format, indicator.previous)
            : currentState(pickLocalized),
        ]),
      })),
      {
        title: pickLocalized('Définitions', 'Definitions'),
        rows: [],
        lines: [
          ...indicators.map((indicator) =>
            pickLocalized(
              `${indicator.label_fr} : ${indicator.definition}`,
              `${indicator.label_en}: ${indicator.definition}`,
            ),
          ),
          pickLocalized(
            '« — » : donnée non disponible (différent de zéro).',
            '"—": data not available (not the same as zero).',
          ),
        ],
      },
      { title: pickLocalized('Limites des données', 'Data limits'), rows: [], lines: report.limits ?? [] },
    ],
  };
}
