import {
  type ExportKind,
  type ExportRow,
  exportTitles,
  type FacilityExportRow,
} from '../../../../contract/facility/exports';
import { isMap, type JsonMap } from '../../../core/backend/json_map';
import type { PdfSection, ReportContent } from '../../../core/pdf/report_pdf';
import type { PickLocalized } from '../../../core/text/language';
import type { SheetRows } from '../../../core/text/sheet';
import type { Format } from '../../../core/text/use_format';
import { exportKinds } from './export_kinds';

type Nested = JsonMap | unknown[];
const isNested = (value: unknown): value is Nested => Array.isArray(value) || isMap(value);

export function exportValueText(value: unknown): string {
  if (value === null || value === undefined) return '—';
  return isNested(value) ? '' : String(value);
}

const rankOf = (title: string): number => {
  const rank = (exportTitles as readonly string[]).indexOf(title);
  return rank < 0 ? exportTitles.length : rank;
};
const inOrder = (titles: readonly string[]): string[] =>
  titles.toSorted((one, other) => rankOf(one) - rankOf(other));

/** Many things of a kind, each in a row of its own; what stands deeper in one has no room there. */
function tableOf(title: string, things: readonly JsonMap[]): PdfSection {
  const plain = things.flatMap((thing) => Object.keys(thing).filter((name) => !isNested(thing[name])));
  const headings = inOrder([...new Set(plain)]);
  return {
    title,
    headings,
    rows: things.map((thing) => headings.map((name) => exportValueText(thing[name]))),
    lines: [],
  };
}

function sectionsOf(title: string, content: Nested): PdfSection[] {
  if (Array.isArray(content)) {
    if (content.length > 0 && content.every(isMap)) return [tableOf(title, content)];
    const rows = content.map((element, index) => [String(index + 1), exportValueText(element)]);
    return [{ title, rows: rows.length > 0 ? rows : [['—', '']], lines: [] }];
  }
  const names = inOrder(Object.keys(content));
  const nested = names.flatMap((name) => {
    const value = content[name];
    return isNested(value) ? sectionsOf(`${title} — ${name}`, value) : [];
  });
  const rows = names.flatMap((name) =>
    isNested(content[name]) ? [] : [[name, exportValueText(content[name])]],
  );
  return rows.length > 0 ? [...nested, { title, rows, lines: [] }] : nested;
}

const listsPeople = (kind: ExportKind): boolean => kind === 'STAFF_LIST' || kind === 'TRAINEESHIP';
const byFirstCell = ([one = '']: readonly string[], [other = '']: readonly string[]) =>
  one.localeCompare(other, 'fr');

/** What a document says, without what is known of the document itself. */
function contentOf(made: ExportRow): JsonMap {
  const { export_id, kind, version, generated_at, generated_by, template_notice, ...content } = made;
  return content;
}

/** The document on paper, by its titles: with a row for each fact of each person, a hospital's staff takes 32 pages. */
export function reportSections(made: ExportRow): PdfSection[] {
  const content = contentOf(made);
  const { kind } = made;
  return inOrder(Object.keys(content))
    .flatMap((title) => {
      const value = content[title];
      return sectionsOf(title, isNested(value) ? value : { [title]: value });
    })
    .map((section) =>
      listsPeople(kind) && section.headings?.[0] === 'Nom'
        ? { ...section, rows: section.rows.toSorted(byFirstCell) }
        : section,
    );
}

const factsOf = (thing: JsonMap): string =>
  Object.entries(thing)
    .filter(([, value]) => !isNested(value))
    .map(([name, value]) => `${name}: ${exportValueText(value)}`)
    .join(' ; ');

function flatSections(title: string, content: Nested): PdfSection[] {
  if (Array.isArray(content)) {
    const rows = content.map((element, index) => [
      String(index + 1),
      isMap(element) ? factsOf(element) : exportValueText(element),
    ]);
    return [{ title, rows: rows.length > 0 ? rows : [['—', '']], lines: [] }];
  }
  const entries = Object.entries(content);
  const nested = entries.flatMap(([name, value]) =>
    isNested(value) ? flatSections(`${title} — ${name}`, value) : [],
  );
  const rows = entries.flatMap(([name, value]) => (isNested(value) ? [] : [[name, exportValueText(value)]]));
  return rows.length > 0 ? [...nested, { title, rows, lines: [] }] : nested;
}

/** The document's content in two columns, as it came. */
export const flattenExportPayload = (made: ExportRow): PdfSection[] =>
  Object.entries(contentOf(made)).flatMap(([title, value]) =>
    flatSections(title, isNested(value) ? value : { [title]: value }),
  );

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
