import { toPdfSafeText } from '../text/pdf_safe_text';
import { textWidth } from './helvetica';
import { lineHeight, type TextStyle } from './pdf_page';
import { bodyWidth, left, type ReportSheets } from './report_sheets';
import { wrapText } from './wrap_text';

const headingStyle: TextStyle = { face: 'bold', size: 9, colour: '#000000' };
const bodyStyle: TextStyle = { face: 'regular', size: 9, colour: '#000000' };
const headingFill = '#EEEEEE';
const padding = 5;

type Row = readonly string[];

const usualShare = (column: number) => [5, 1.4][column] ?? 1.6;

/** The room of each column after that of its longest word, by how much more its longest text would take. */
function fittingWidths(heading: Row, rows: readonly Row[]): number[] {
  const widest = (column: number, separator: string | RegExp) => {
    const widthOf = (row: Row, { face, size }: TextStyle) =>
      (row[column] ?? '').split(separator).map((part) => textWidth(toPdfSafeText(part), face, size));
    const widths = [widthOf(heading, headingStyle), ...rows.map((row) => widthOf(row, bodyStyle))];
    // A hair more than it needs, or a text of exactly that width would be parted.
    return widths.flat().reduce((one, other) => Math.max(one, other), 0) + 2 * padding + 0.1;
  };
  const columns = heading.map((_, column) => ({
    least: widest(column, /\s+/),
    most: widest(column, '\n'),
  }));
  const sum = (of: 'least' | 'most') => columns.reduce((total, column) => total + column[of], 0);
  const free = Math.max(0, bodyWidth - sum('least'));
  const wanted = sum('most') - sum('least');
  return columns.map(({ least, most }) => least + (wanted > 0 ? (free * (most - least)) / wanted : 0));
}

/** The wrapped lines of each cell. */
type WrappedRow = readonly (readonly string[])[];

const heightOf = (row: WrappedRow) =>
  Math.max(1, ...row.map((lines) => lines.length)) * lineHeight(bodyStyle) + 2 * padding;

/** How much of the free space stands before a text: none at the left, half in the middle, all at the right. */
function leadingShare(column: number, isHeading: boolean, isFitted: boolean): number {
  if (column === 0 || isFitted) return 0;
  if (column <= 2) return 1;
  return isHeading ? 0.5 : 0;
}

export class ReportTable {
  private readonly columns: readonly { x: number; width: number }[];
  private readonly heading: WrappedRow | null;
  private readonly rows: readonly WrappedRow[];

  /** A table is fitted to what it holds, or has the columns of every report: a text and its values at the right. */
  constructor(
    heading: Row | null,
    rows: readonly Row[],
    private readonly isFitted = false,
  ) {
    const count = Math.max(1, heading?.length ?? 0, ...rows.map((row) => row.length));
    const shares =
      isFitted && heading
        ? fittingWidths(heading, rows)
        : Array.from({ length: count }, (_, column) => usualShare(column));
    const total = shares.reduce((sum, share) => sum + share, 0);
    let x = left;
    this.columns = shares.map((share) => {
      const width = (bodyWidth * share) / total;
      x += width;
      return { x: x - width, width };
    });
    this.heading = heading && this.wrap(heading, headingStyle);
    this.rows = rows.map((row) => this.wrap(row, bodyStyle));
  }

  private wrap(row: Row, { face, size }: TextStyle): WrappedRow {
    return this.columns.map(({ width }, column) =>
      wrapText(row[column] ?? '', face, size, width - 2 * padding),
    );
  }

  /** What has to stand on one page for the table to begin there: its heading and its first row. */
  get startHeight(): number {
    const [first] = this.rows;
    return (this.heading ? heightOf(this.heading) : 0) + (first ? heightOf(first) : 0);
  }

  draw(sheets: ReportSheets): void {
    sheets.reserve(this.startHeight);
    // A heading that fills the pages by itself stands there once, or no row would ever find room.
    const heading = this.heading && heightOf(this.heading) <= sheets.bodyHeight / 2 ? this.heading : null;
    if (this.heading) this.place(sheets, this.heading, true, null);
    for (const row of this.rows) this.place(sheets, row, false, heading);
  }

  /** Puts a row onto the next page if this one has no room for it, and splits one that no page can hold. */
  private place(
    sheets: ReportSheets,
    row: WrappedRow,
    isHeading: boolean,
    repeated: WrappedRow | null,
  ): void {
    const turnPage = () => {
      sheets.startPage();
      if (repeated) this.drawRow(sheets, repeated, true);
    };
    let rest = row;
    const freshRoom = sheets.bodyHeight - (repeated ? heightOf(repeated) : 0);
    if (heightOf(rest) > sheets.room && heightOf(rest) <= freshRoom) turnPage();
    while (heightOf(rest) > sheets.room) {
      const fitting = Math.floor((sheets.room - 2 * padding) / lineHeight(bodyStyle));
      if (fitting > 0) {
        const part = rest.map((lines) => lines.slice(0, fitting));
        this.drawRow(sheets, part, isHeading);
        rest = rest.map((lines) => lines.slice(fitting));
      }
      turnPage();
    }
    this.drawRow(sheets, rest, isHeading);
  }

  private drawRow(sheets: ReportSheets, row: WrappedRow, isHeading: boolean): void {
    const style = isHeading ? headingStyle : bodyStyle;
    const height = heightOf(row);
    this.columns.forEach(({ x, width }, column) => {
      const lines = row[column] ?? [];
      sheets.drawBox(x, width, height, isHeading ? headingFill : null);
      const widths = lines.map((line) => textWidth(line, style.face, style.size));
      const widest = Math.max(0, ...widths);
      const isCentred = isHeading || this.isFitted || column <= 2;
      const free = height - 2 * padding - lines.length * lineHeight(style);
      const firstTop = sheets.y + padding + (isCentred ? free / 2 : 0);
      lines.forEach((line, index) => {
        // The lines of a heading stay aligned with each other, those of a row with the cell's edge.
        const used = isHeading ? widest : (widths[index] ?? 0);
        const lineX =
          x + padding + (width - 2 * padding - used) * leadingShare(column, isHeading, this.isFitted);
        sheets.drawText(line, lineX, firstTop + index * lineHeight(style), style);
      });
    });
    sheets.y += height;
  }
}
