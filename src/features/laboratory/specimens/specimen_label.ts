import type { SpecimenRow } from '../../../../contract/laboratory';
import { textWidth } from '../../../core/pdf/helvetica';
import { writePdfFile } from '../../../core/pdf/pdf_file';
import { lineHeight, millimetres, PdfPage, type TextStyle } from '../../../core/pdf/pdf_page';
import { wrapText } from '../../../core/pdf/wrap_text';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { readTube } from './tube_patient';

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
  patient: { face: 'bold', size: 7.5, colour: black },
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

/** Whoever reads the label must see that there is more. */
function endInDots(text: string, { face, size }: TextStyle, width: number): string {
  let end = text.length;
  while (textWidth(`${text.slice(0, end)}...`, face, size) > width) end -= 1;
  return `${text.slice(0, end)}...`;
}

const heightOf = (lines: readonly Line[]): number =>
  lines.reduce((sum, { style }) => sum + lineHeight(style), 0);

/**
 * What stands beside the large code, as wide as there is room: first and whole whose it is, and as much of the tests as
 * then fits.
 */
export function linesOf(
  { code, type, collected_at, tests }: Labelled,
  width: number,
  height: number,
): Line[] {
  const lines = (text: string, style: TextStyle, most = Number.POSITIVE_INFINITY) => {
    const all = wrapText(text, style.face, style.size, width);
    const shown = all.slice(0, most);
    if (all.length > most && most > 0)
      shown[most - 1] = endInDots(all.slice(most - 1).join(' '), style, width);
    return shown.map((line) => ({ text: line, style }));
  };
  const { kind, patient } = readTube({ type });
  const needed = [
    ...(patient ? lines(patient, styles.patient) : []),
    ...lines(code, styles.code, 1),
    ...lines(kind, styles.type, patient ? 1 : 2),
    ...lines(localTime(collected_at ?? ''), styles.small, 1),
  ];
  const room = Math.floor((height - heightOf(needed)) / lineHeight(styles.small));
  return [...needed, ...lines((tests ?? []).join(', '), styles.small, Math.min(Math.max(room, 0), 3))];
}

/** The label of one specimen, exactly as large as the paper on the roll. */
export function buildSpecimenLabel(specimen: Labelled): Promise<Uint8Array<ArrayBuffer>> {
  const page = new PdfPage(paper);
  page.drawQrCode(specimen.code, margin, (paper.height - largeCode) / 2, largeCode);
  const x = margin + largeCode + gap;
  const height = paper.height - 2 * margin;
  const lines = linesOf(specimen, paper.width - margin - x, height - aboveSmallCode - smallCode);
  // Beside a very long name there is no room for the second code.
  const hasSmallCode = heightOf(lines) + aboveSmallCode + smallCode <= height;
  let y = (paper.height - heightOf(lines) - (hasSmallCode ? aboveSmallCode + smallCode : 0)) / 2;
  for (const { text, style } of lines) {
    page.drawText(text, x, y, style);
    y += lineHeight(style);
  }
  if (hasSmallCode) page.drawQrCode(specimen.code, x, y + aboveSmallCode, smallCode);
  return writePdfFile([page], `Etiquette ${specimen.code}`, { isExact: true });
}
