import type { QueryClient } from '@tanstack/react-query';
import type { GrowthChartAnswer, GrowthIndicator } from '../../../../contract/measurements/growth';
import { buildReportPdf, type PdfSection, type ReportContent } from '../../../core/pdf/report_pdf';
import { localNow } from '../../../core/state/server_clock';
import { formatChildAge } from '../../../core/text/child_age';
import type { PickLocalized } from '../../../core/text/language';
import { fileNameAbout } from '../../../core/text/names';
import type { Format } from '../../../core/text/use_format';
import { labelled, wordingText } from '../../../core/text/wording';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';
import { growthChartProvider, growthCodes, growthIndicators, noDiagnosis, scoreCell } from './growth_chart';

function sectionOf(
  pickLocalized: PickLocalized,
  format: Format,
  indicator: GrowthIndicator,
  { points, unit, ...reference }: GrowthChartAnswer,
): PdfSection {
  const header = [
    pickLocalized('Date — âge', 'Date — age'),
    pickLocalized('Valeur', 'Value'),
    pickLocalized('Score Z (percentile)', 'Z-score (percentile)'),
  ];
  const rows = (points ?? []).map((point) => [
    `${format.date(point.at)} — ${formatChildAge(pickLocalized, point.age_days)}`,
    reference.x_unit === 'CM' ? `${point.value} @ ${point.x} cm` : `${point.value}`,
    scoreCell(pickLocalized, reference, point),
  ]);
  return {
    title: `${growthIndicators.label(pickLocalized, indicator)} (${unit})`,
    lines: [],
    rows: [header, ...rows],
  };
}

/** How a child has grown, as a doctor elsewhere reads it; only indicators with measurements have a section. */
function growthReport(
  pickLocalized: PickLocalized,
  format: Format,
  name: string,
  answers: readonly (readonly [GrowthIndicator, GrowthChartAnswer])[],
): ReportContent {
  const title = pickLocalized('Rapport de croissance', 'Growth report');
  const { sources, date_of_birth, preterm } = answers[0]?.[1] ?? {};
  const line = (label: string, text: string) => labelled(pickLocalized, label, text);
  const child = [
    line(pickLocalized('Enfant', 'Child'), name),
    ...(date_of_birth
      ? [line(pickLocalized('Date de naissance', 'Date of birth'), format.date(date_of_birth))]
      : []),
  ];
  const made = line(pickLocalized('Généré le', 'Generated on'), format.dateTime(localNow()));
  return {
    title,
    introLines: [
      ...child,
      ...(preterm
        ? [pickLocalized('Né(e) prématuré(e) : âge corrigé indiqué.', 'Born preterm: corrected age shown.')]
        : []),
      made,
    ],
    sections: [
      ...answers
        .filter(([, { points }]) => points && points.length > 0)
        .map(([indicator, answer]) => sectionOf(pickLocalized, format, indicator, answer)),
      {
        title: pickLocalized('Références et lecture', 'References and reading'),
        rows: [],
        lines: [
          ...(sources ?? []).map(
            (source) => `${source.title} (${source.version}) — ${source.origin} — ${source.commit}`,
          ),
          wordingText(pickLocalized, noDiagnosis),
        ],
      },
    ],
    footerLabel: [`Tuvela RDC — ${title}`, ...child, made].join(' — '),
  };
}

interface Reported {
  holders: QueryClient;
  patientId: string;
  name: string;
  pickLocalized: PickLocalized;
  format: Format;
  /** Whoever has left the page wants no document any more. */
  isWanted: () => boolean;
}

export async function exportGrowthReport(reported: Reported): Promise<void> {
  const { holders, patientId, name, pickLocalized, format, isWanted } = reported;
  const answers = await Promise.all(
    growthCodes.map(
      async (code) => [code, await holders.fetchQuery(growthChartProvider(patientId, code))] as const,
    ),
  );
  if (!isWanted()) return;
  const file = await buildReportPdf(growthReport(pickLocalized, format, name, answers));
  if (isWanted()) await handOutFile(fileNameAbout(name, 'croissance'), 'application/pdf', file);
}
