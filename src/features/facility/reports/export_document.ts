import type { ExportRow, FacilityExportRow } from '../../../../contract/facility/exports';
import { isMap, type JsonMap } from '../../../core/backend/json_map';
import type { PdfSection, ReportContent } from '../../../core/pdf/report_pdf';
import type { PickLocalized } from '../../../core/text/language';
import type { SheetRows } from '../../../core/text/sheet';
import type { Format } from '../../../core/text/use_format';
import { exportKinds } from './export_kinds';

const isNested = (value: unknown): value is JsonMap | unknown[] => Array.isArray(value) || isMap(value);

export function exportValueText(value: unknown): string {
  if (value === null || value === undefined) return '—';
  return isNested(value) ? '' : String(value);
}

/** One line of a list: what stands deeper in it has no room there. */
const elementText = (element: unknown): string =>
  isMap(element)
    ? Object.entries(element)
        .filter(([, value]) => !isNested(value))
        .map(([name, value]) => `${name}: ${exportValueText(value)}`)
        .join(' ; ')
    : exportValueText(element);

function sectionsOf(title: string, content: JsonMap | unknown[]): PdfSection[] {
  if (Array.isArray(content)) {
    const rows = content.map((element, index) => [String(index + 1), elementText(element)]);
    return [{ title, rows: rows.length > 0 ? rows : [['—', '']], lines: [] }];
  }
  const entries = Object.entries(content);
  const nested = entries.flatMap(([name, value]) =>
    isNested(value) ? sectionsOf(`${title} — ${name}`, value) : [],
  );
  const rows = entries.flatMap(([name, value]) => (isNested(value) ? [] : [[name, exportValueText(value)]]));
  return rows.length > 0 ? [...nested, { title, rows, lines: [] }] : nested;
}

/** The document's content in the order in which the backend tells it; its names are the titles. */
export function flattenExportPayload(made: ExportRow): PdfSection[] {
  const { export_id, kind, version, generated_at, generated_by, template_notice, ...content } = made;
  return Object.entries(content).flatMap(([title, value]) =>
    sectionsOf(title, isNested(value) ? value : { [title]: value }),
  );
}

export const exportSheet = (made: ExportRow): SheetRows =>
  flattenExportPayload(made).flatMap(({ title, rows }) => rows.map((row) => [title, ...row]));

export const validationText = (
  pickLocalized: PickLocalized,
  format: Format,
  { validated_at, validated_by_name }: Pick<FacilityExportRow, 'validated_at' | 'validated_by_name'>,
): string =>
  `${pickLocalized('validé par', 'validated by')} ${validated_by_name ?? ''} ${format.date(validated_at)}`;

export function exportReport(
  pickLocalized: PickLocalized,
  format: Format,
  made: ExportRow,
  /** Its line in the history, once somebody has validated it. */
  validated: FacilityExportRow | null = null,
): ReportContent {
  const { kind, version, generated_at, generated_by, template_notice } = made;
  const label = exportKinds.label(pickLocalized, kind);
  const generated = pickLocalized('générée le', 'generated');
  return {
    title: label,
    introLines: [
      `Version ${version} • ${generated} ${format.dateTime(generated_at)} • ${generated_by ?? ''}`,
      template_notice,
      validated
        ? `Document ${validationText(pickLocalized, format, validated)}`
        : pickLocalized(
            'Non validé : à valider par un responsable avant toute transmission.',
            'Not validated: to be validated by a manager before sending.',
          ),
    ],
    sections: flattenExportPayload(made),
    footerLabel: `Tuvela RDC — ${label} v${version}`,
    tableHeaders: [pickLocalized('Élément', 'Item'), pickLocalized('Valeur', 'Value')],
  };
}
