import type { SpecimenRow } from '../../../../contract/laboratory';
import { writePdfFile } from '../../../core/pdf/pdf_file';
import { lineHeight, millimetres, PdfPage, type TextStyle } from '../../../core/pdf/pdf_page';
import { wrapText } from '../../../core/pdf/wrap_text';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';

const paper = { width: millimetres(62), height: millimetres(40) };
const margin = millimetres(3);
const gap = millimetres(3);
const largeCode = millimetres(30);
/** Of the large one only two thirds can be seen around a tube of 13 mm. */
const smallCode = millimetres(10);
/** A camera needs white around a code. */
const aboveSmallCode = millimetres(2);

const black = '#000000';
const styles = {
  code: { face: 'bold', size: 9, colour: black },
  type: { face: 'regular', size: 7, colour: black },
  small: { face: 'regular', size: 6, colour: black },
} satisfies Record<string, TextStyle>;

/** The time of the clock on the wall, down to the second, as it is written in both languages. */
function localTime(instant: string): string {
  const date = parseDateText(instant);
  return date ? `${formatIsoDate(date)} ${date.toTimeString().slice(0, 8)}` : instant;
}

interface Line {
  text: string;
  style: TextStyle;
}

type Labelled = Pick<SpecimenRow, 'code' | 'type' | 'collected_at' | 'tests'>;

/** What stands beside the large code, as wide as there is room. */
export function linesOf({ code, type, collected_at, tests }: Labelled, width: number): Line[] {
  const lines = (text: string, style: TextStyle, most: number) => {
    const all = wrapText(text, style.face, style.size, width);
    const shown = all.slice(0, most);
    // Whoever reads the label must see that there is more.
    if (all.length > most) shown[most - 1] = `${shown[most - 1]?.slice(0, -3)}...`;
    return shown.map((line) => ({ text: line, style }));
  };
  return [
    ...lines(code, styles.code, 1),
    ...lines(type ?? '', styles.type, 2),
    ...lines(localTime(collected_at ?? ''), styles.small, 1),
    ...lines((tests ?? []).join(', '), styles.small, 3),
  ];
}

/** The label of one specimen, exactly as large as the paper on the roll. */
export function buildSpecimenLabel(specimen: Labelled): Promise<Uint8Array<ArrayBuffer>> {
  const page = new PdfPage(paper);
  page.drawQrCode(specimen.code, margin, (paper.height - largeCode) / 2, largeCode);
  const x = margin + largeCode + gap;
  const lines = linesOf(specimen, paper.width - margin - x);
  const textHeight = lines.reduce((sum, { style }) => sum + lineHeight(style), 0);
  let y = (paper.height - textHeight - aboveSmallCode - smallCode) / 2;
  for (const { text, style } of lines) {
    page.drawText(text, x, y, style);
    y += lineHeight(style);
  }
  page.drawQrCode(specimen.code, x, y + aboveSmallCode, smallCode);
  return writePdfFile([page], `Etiquette ${specimen.code}`, { isExact: true });
}
