import { type Face, textWidth } from './helvetica';
import { pageHeight, pageWidth, pdfString } from './pdf_file';
import { wrapText } from './wrap_text';

export interface TextStyle {
  face: Face;
  size: number;
  colour: string;
}

/** The parts of a colour as a PDF wants them, from "#1E5BD8". */
const colourParts = (colour: string) =>
  [1, 3, 5].map((start) => (Number.parseInt(colour.slice(start, start + 2), 16) / 255).toFixed(3)).join(' ');

const ascent = 0.931;
export const lineHeight = (style: TextStyle): number => style.size * 1.156;

export const left = 36;
export const bodyWidth = pageWidth - left - 36;
const top = 36;
const footerStyle: TextStyle = { face: 'regular', size: 8, colour: '#616161' };
const footerTop = pageHeight - 40 - lineHeight(footerStyle);
const bodyBottom = footerTop - 10;
export const bodyHeight = bodyBottom - top;

/** The pages of a report while they are being filled, from the top down. */
export class ReportSheets {
  private readonly pages: string[][] = [[]];
  /** Where the next thing goes, in points from the upper edge of the page. */
  y = top;

  get room(): number {
    return bodyBottom - this.y;
  }

  startPage(): void {
    this.pages.push([]);
    this.y = top;
  }

  /** Starts a page when so much fits on a whole one, but no more on this one. */
  reserve(height: number): void {
    if (height > this.room && height <= bodyHeight) this.startPage();
  }

  drawText(line: string, x: number, y: number, style: TextStyle): void {
    this.pages.at(-1)?.push(textAt(line, x, y, style));
  }

  drawRule(colour: string): void {
    const y = pageHeight - this.y;
    this.pages.at(-1)?.push(`${colourParts(colour)} RG 1 w ${left} ${y} m ${left + bodyWidth} ${y} l S`);
  }

  drawBox(x: number, width: number, height: number, fill: string | null): void {
    const box = [x, pageHeight - this.y - height, width, height].map((value) => value.toFixed(2)).join(' ');
    const painting = fill ? `${colourParts(fill)} rg ${box} re B` : `${box} re S`;
    this.pages.at(-1)?.push(`0 G 1 w ${painting}`);
  }

  /** The drawing instructions of every page, each with its footer. */
  finish(footerLabel: string): string[] {
    const { face, size } = footerStyle;
    return this.pages.map((drawn, index) => {
      const number = `${index + 1} / ${this.pages.length}`;
      const numberWidth = textWidth(number, face, size);
      const [label = ''] = wrapText(footerLabel, face, size, bodyWidth - numberWidth - 12);
      const footer = [
        textAt(label, left, footerTop, footerStyle),
        textAt(number, left + bodyWidth - numberWidth, footerTop, footerStyle),
      ];
      return [...drawn, ...footer].join('\n');
    });
  }
}

function textAt(line: string, x: number, y: number, { face, size, colour }: TextStyle): string {
  const baseline = pageHeight - y - ascent * size;
  const font = `/${face === 'bold' ? 'F2' : 'F1'} ${size} Tf`;
  return `BT ${colourParts(colour)} rg ${font} ${x.toFixed(2)} ${baseline.toFixed(2)} Td ${pdfString(line)} Tj ET`;
}
