import type { ExportRow, FacilityExportRow } from '../../../../contract/facility/exports';
import { isMap, type JsonMap } from '../../../core/backend/json_map';
import type { PdfSection, ReportContent } from '../../../core/pdf/report_pdf';
import type { PickLocalized } from '../../../core/text/language';
import type { SheetRows } from '../../../core/text/sheet';
import type { Format } from '../../../core/text/use_format';
import { exportKinds } from './export_kinds';

type Nested = JsonMap | unknown[];
const isNested = (value: unknown): value is Nested => Array.isArray(value) || isMap(value);

function exportValueText(value: unknown): string {
  if (value == null) return '—';
  return isNested(value) ? '' : String(value);
}

const numbered = (list: readonly unknown[], textOf: (element: unknown) => string): string[][] =>
  list.length > 0 ? list.map((element, index) => [String(index + 1), textOf(element)]) : [['—', '']];

const plainNames = (thing: JsonMap): string[] => Object.keys(thing).filter((name) => !isNested(thing[name]));

/** In the order of the answer, where each thing may lack what isn't known of it. */
function headingsOf(things: readonly JsonMap[]): string[] {
  const headings: string[] = [];
  for (const thing of things) {
    let place = 0;
    for (const name of plainNames(thing)) {
      if (!headings.includes(name)) headings.splice(place, 0, name);
      place = headings.indexOf(name) + 1;
    }
  }
  return headings;
}

type ListSection = (title: string, list: readonly unknown[]) => PdfSection;

/** Many things of a kind, each in a row of its own; what stands deeper in one has no room there. */
const asTable: ListSection = (title, list) => {
  if (list.length === 0 || !list.every(isMap))
    return { title, rows: numbered(list, exportValueText), lines: [] };
  const headings = headingsOf(list);
  return {
    title,
    headings,
    rows: list.map((thing) => headings.map((name) => exportValueText(thing[name]))),
    lines: [],
  };
};

const factsOf = (thing: JsonMap): string =>
  plainNames(thing)
    .map((name) => `${name}: ${exportValueText(thing[name])}`)
    .join(' ; ');

const asLines: ListSection = (title, list) => ({
  title,
  rows: numbered(list, (element) => (isMap(element) ? factsOf(element) : exportValueText(element))),
  lines: [],
});

function sectionsOf(title: string, content: Nested, ofList: ListSection): PdfSection[] {
  if (Array.isArray(content)) return [ofList(title, content)];
  const nested = Object.entries(content).flatMap(([name, value]) =>
    isNested(value) ? sectionsOf(`${title} — ${name}`, value, ofList) : [],
  );
  const rows = plainNames(content).map((name) => [name, exportValueText(content[name])]);
  return rows.length > 0 ? [...nested, { title, rows, lines: [] }] : nested;
}

/** What a document says, without what is known of the document itself. */
function contentOf(made: ExportRow, ofList: ListSection): PdfSection[] {
  const { export_id, kind, version, generated_at, generated_by, template_notice, ...content } = made;
  return Object.entries(content).flatMap(([title, value]) =>
    sectionsOf(title, isNested(value) ? value : { [title]: value }, ofList),
  );
}

/** The document on paper: with a row for each fact of each person, a hospital's staff takes 32 pages. */
export const reportSections = (made: ExportRow): PdfSection[] => contentOf(made, asTable);

/** The document's content in two columns. */
const flattenExportPayload = (made: ExportRow): PdfSection[] => contentOf(made, asLines);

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
  /** As it stands in the history; what isn't known there counts as not validated. */
  line: FacilityExportRow | null,
): ReportContent {
  const { kind, version, generated_at, generated_by, template_notice } = made;
  const label = exportKinds.label(pickLocalized, kind);
  const generated = pickLocalized('générée le', 'generated');
  return {
    title: label,
    introLines: [
      `Version ${version} • ${generated} ${format.dateTime(generated_at)} • ${generated_by ?? ''}`,
      template_notice,
      line?.validated_at
        ? `Document ${validationText(pickLocalized, format, line)}`
        : pickLocalized(
            'Non validé : à valider par un responsable avant toute transmission.',
            'Not validated: to be validated by a manager before sending.',
          ),
    ],
    sections: reportSections(made),
    footerLabel: `Tuvela RDC — ${label} v${version}`,
    tableHeaders: [pickLocalized('Élément', 'Item'), pickLocalized('Valeur', 'Value')],
  };
}
