import type { ReportContent } from '../../core/pdf/report_pdf';
import type { PickLocalized } from '../../core/text/language';
import type { SheetRows } from '../../core/text/sheet';
import type { Format } from '../../core/text/use_format';
import type { LoadedReport } from './activity_report';
import {
  activityReportHeaderLines,
  activityReportTitle,
  formatIndicatorValue,
  groupsOf,
  indicatorKindLabel,
  indicatorLabel,
  previousValue,
} from './report_texts';

/** What the server would have written, from the same figures. */
export function localActivitySummary(pickLocalized: PickLocalized, { indicators }: LoadedReport): string {
  const named = (code: string) => indicators.find((indicator) => indicator.code === code);
  const [done, patients] = ['c_done', 'c_unique'].map((code) =>
    formatIndicatorValue(named(code)?.value ?? null),
  );
  const urgent = indicators
    .filter(({ kind, value }) => (kind === 'action' || kind === 'late') && Number(value ?? 0) > 0)
    .map(
      (indicator) => `${indicatorLabel(pickLocalized, indicator)} (${formatIndicatorValue(indicator.value)})`,
    )
    .join(', ');
  return [
    ...(named('c_done')?.value == null
      ? []
      : [
          pickLocalized(
            `Sur cette période, vous avez réalisé ${done} consultation(s) auprès de ${patients} patient(s) unique(s).`,
            `Over this period, you completed ${done} consultation(s) with ${patients} unique patient(s).`,
          ),
        ]),
    urgent
      ? pickLocalized(`Demande votre action : ${urgent}.`, `Needs your action: ${urgent}.`)
      : pickLocalized("Rien n'attend votre action.", 'Nothing is waiting for your action.'),
    pickLocalized(
      'Ces chiffres ne couvrent que ce qui a été enregistré dans Tuvela.',
      'These figures only cover what was recorded in Tuvela.',
    ),
  ].join(' ');
}

/** For a spreadsheet, which takes the first line for the headings of its columns. */
export function activityReportRows(
  pickLocalized: PickLocalized,
  { indicators }: Pick<LoadedReport, 'indicators'>,
): SheetRows {
  const cell = (value: number | string | null) => String(value ?? '');
  return [
    [
      'Code',
      pickLocalized('Indicateur', 'Indicator'),
      pickLocalized('Catégorie', 'Category'),
      pickLocalized('Valeur', 'Value'),
      pickLocalized('Période précédente', 'Previous period'),
      pickLocalized('Définition', 'Definition'),
    ],
    ...indicators.map((indicator) => [
      indicator.code,
      indicatorLabel(pickLocalized, indicator),
      indicatorKindLabel(pickLocalized, indicator.kind),
      cell(indicator.value),
      cell(previousValue(indicator)),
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
        title: indicatorKindLabel(pickLocalized, kind),
        lines: [],
        rows: group.map((indicator) => [
          indicatorLabel(pickLocalized, indicator),
          formatIndicatorValue(indicator.value),
          indicator.scope === 'period'
            ? formatIndicatorValue(indicator.previous)
            : // Today's figure says nothing about the period.
              pickLocalized('état actuel', 'current'),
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
