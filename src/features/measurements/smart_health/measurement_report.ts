import type { ReportAnswer, ReportReadingRow } from '../../../../contract/measurements/smart_health';
import type { PdfSection, ReportContent } from '../../../core/pdf/report_pdf';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { provenanceCategories, provenanceValidations } from '../phone_sensors/provenance';
import { takenReading } from '../readings/measurement_types';
import { reportParameterLabel } from './report_parameters';

const joined = (...parts: (string | null | false)[]): string => parts.filter(Boolean).join(' — ');

function cellsOf(pickLocalized: PickLocalized, format: Format, row: ReportReadingRow): string[] {
  const { method, algorithm_version, device, signal_quality } = row;
  const version = algorithm_version ? ` (${algorithm_version})` : '';
  const signal = typeof signal_quality === 'number' ? ` (${Math.round(signal_quality * 100)} %)` : '';
  return [
    joined(format.dateTime(row.measured_at), takenReading(row)),
    joined(
      provenanceCategories.label(pickLocalized, row.category),
      `${method ?? '—'}${version}`,
      device ?? null,
    ),
    joined(`${row.quality}${signal}`, provenanceValidations.label(pickLocalized, row.validation)),
  ];
}

/** What was measured in a time, and how far to trust each reading, as a doctor elsewhere reads it. */
export function measurementReport(
  pickLocalized: PickLocalized,
  format: Format,
  { patient, rows }: ReportAnswer,
  { from, to }: { from: Date; to: Date },
): ReportContent {
  const title = pickLocalized('Rapport de surveillance de santé', 'Health monitoring report');
  const header = [
    pickLocalized('Date — valeur', 'Date — value'),
    pickLocalized('Source — méthode — appareil', 'Source — method — device'),
    pickLocalized('Qualité — validation', 'Quality — validation'),
  ];
  const tables = new Map<string, string[][]>();
  for (const row of rows ?? []) {
    const table = tables.get(row.type) ?? [header];
    table.push(cellsOf(pickLocalized, format, row));
    tables.set(row.type, table);
  }
  const born = patient?.date_of_birth;
  const name = labelled(
    pickLocalized,
    'Patient',
    joined(
      patient?.name ?? '—',
      Boolean(born) && `${pickLocalized('né(e) le', 'born')} ${format.date(born)}`,
    ),
  );
  return {
    title,
    introLines: [
      name,
      labelled(pickLocalized, ['Période', 'Period'], `${format.date(from)} — ${format.date(to)}`),
      labelled(pickLocalized, ['Généré le', 'Generated on'], format.dateTime(to)),
    ],
    sections: [
      ...[...tables].map(
        ([type, table]): PdfSection => ({
          title: reportParameterLabel(pickLocalized, type),
          rows: table,
          lines: [],
        }),
      ),
      {
        title: pickLocalized('Lecture du rapport', 'Reading this report'),
        rows: [],
        lines: [
          pickLocalized(
            'Catégories : appareil, capteur du téléphone, estimation, importée, saisie. Les estimations et les données importées ne sont pas des mesures médicales validées. Aucun diagnostic automatique.',
            'Categories: device, phone sensor, estimate, imported, entered. Estimates and imported data are not validated medical measurements. No automated diagnosis.',
          ),
        ],
      },
    ],
    footerLabel: joined(`Tuvela RDC — ${title}`, name, format.date(to)),
  };
}
