import { encodeQR } from 'qr';
import type { Face } from './helvetica';

/** In points, of which an inch has 72. */
export interface Paper {
  width: number;
  height: number;
}

export const millimetres = (count: number): number => (count * 72) / 25.4;

/** A4 upright. */
export const a4: Paper = { width: 595.28, height: 841.89 };

export interface TextStyle {
  face: Face;
  size: number;
  colour: string;
}

/** A text as it stands in a PDF; it holds only what the standard fonts can print. */
export const pdfString = (text: string): string => `(${text.replace(/[\\()]/g, '\\$&')})`;

/** The parts of a colour as a PDF wants them, from "#1E5BD8". */
const colourParts = (colour: string) =>
  [1, 3, 5].map((start) => (Number.parseInt(colour.slice(start, start + 2), 16) / 255).toFixed(3)).join(' ');

const numbers = (...values: number[]) => values.map((value) => value.toFixed(2)).join(' ');

const ascent = 0.931;
export const lineHeight = (style: TextStyle): number => style.size * 1.156;

/** What is drawn onto one page. Places are counted from its upper left corner, in points. */
export class PdfPage {
  private readonly drawn: string[] = [];

  constructor(readonly paper: Paper = a4) {}

  /** The drawing instructions, in which the font F1 is Helvetica and F2 its bold face. */
  get content(): string {
    return this.drawn.join('\n');
  }

  /** Draws a line that holds only what the standard fonts can print. */
  drawText(line: string, x: number, y: number, { face, size, colour }: TextStyle): void {
    const baseline = this.paper.height - y - ascent * size;
    const font = `/${face === 'bold' ? 'F2' : 'F1'} ${size} Tf`;
    const place = `${numbers(x, baseline)} Td`;
    this.drawn.push(`BT ${colourParts(colour)} rg ${font} ${place} ${pdfString(line)} Tj ET`);
  }

  drawRule(x: number, y: number, width: number, colour: string): void {
    const height = this.paper.height - y;
    this.drawn.push(`${colourParts(colour)} RG 1 w ${x} ${height} m ${x + width} ${height} l S`);
  }

  drawBox(x: number, y: number, width: number, height: number, fill: string | null): void {
    const box = numbers(x, this.paper.height - y - height, width, height);
    const painting = fill ? `${colourParts(fill)} rg ${box} re B` : `${box} re S`;
    this.drawn.push(`0 G 1 w ${painting}`);
  }

  /** A code for a scanner. Around it, four of its squares must stay white. */
  drawQrCode(text: string, x: number, y: number, size: number): void {
    const withBorder = encodeQR(text, 'raw', { border: 1, ecc: 'low' });
    const rows = withBorder.slice(1, -1).map((row) => row.slice(1, -1));
    const side = size / rows.length;
    const squares = rows.flatMap((row, line) =>
      row.map((isDark, column) => {
        const top = this.paper.height - y - (line + 1) * side;
        return isDark
          ? `${(x + column * side).toFixed(3)} ${top.toFixed(3)} ${side.toFixed(3)} ${side.toFixed(3)} re`
          : '';
      }),
    );
    // Filled as one shape, or fine white lines would show between the squares.
    this.drawn.push(`0 g ${squares.filter(Boolean).join(' ')} f`);
  }
}
