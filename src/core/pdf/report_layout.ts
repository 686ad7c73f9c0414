import { toPdfSafeText } from '../text/pdf_safe_text';
import { writePdfFile } from './pdf_file';
import { lineHeight, type TextStyle } from './pdf_page';
import type { PdfSection, ReportContent } from './report_pdf';
import { bodyWidth, left, ReportSheets } from './report_sheets';
import { ReportTable } from './report_table';
import { wrapText } from './wrap_text';

const titleStyle: TextStyle = { face: 'bold', size: 18, colour: '#1E5BD8' };
const sectionTitleStyle: TextStyle = { face: 'bold', size: 12.5, colour: '#1E5BD8' };
const lineStyle: TextStyle = { face: 'regular', size: 10, colour: '#000000' };
const ruleColour = '#BDBDBD';

function drawParagraph(sheets: ReportSheets, text: string, style: TextStyle): void {
  for (const line of wrapText(text, style.face, style.size, bodyWidth)) {
    sheets.reserve(lineHeight(style));
    sheets.drawText(line, left, sheets.y, style);
    sheets.y += lineHeight(style);
  }
}

function buildReportTable(section: PdfSection, tableHeaders: readonly string[]): ReportTable | null {
  if (section.headings) return new ReportTable(section.headings, section.rows, true);
  const [first, ...others] = section.rows;
  if (!first) return null;
  if (tableHeaders.length > 0) return new ReportTable(tableHeaders, section.rows);
  return section.firstRowIsPlain ? new ReportTable(null, section.rows) : new ReportTable(first, others);
}

function drawSection(sheets: ReportSheets, section: PdfSection, tableHeaders: readonly string[]): void {
  const table = buildReportTable(section, tableHeaders);
  const firstContent = section.lines.length > 0 ? lineHeight(lineStyle) : (table?.startHeight ?? 0);
  // A title doesn't stand alone at the foot of a page.
  sheets.reserve(8 + lineHeight(sectionTitleStyle) + 4 + firstContent);
  sheets.y += 8;
  drawParagraph(sheets, section.title, sectionTitleStyle);
  sheets.y += 4;
  for (const line of section.lines) {
    drawParagraph(sheets, line, lineStyle);
    sheets.y += 4;
  }
  table?.draw(sheets);
}

/** Draws a report onto its pages. */
export async function layOutReport(content: ReportContent): Promise<Uint8Array<ArrayBuffer>> {
  const { title, introLines, sections, footerLabel, tableHeaders = [] } = content;
  const sheets = new ReportSheets(footerLabel);
  drawParagraph(sheets, title, titleStyle);
  sheets.y += 6;
  for (const line of introLines) drawParagraph(sheets, line, lineStyle);
  sheets.reserve(16);
  sheets.y += 8;
  sheets.drawRule(ruleColour);
  sheets.y += 8;
  for (const section of sections) drawSection(sheets, section, tableHeaders);

  return writePdfFile(sheets.finish(), toPdfSafeText(title));
}
