import { textWidth } from './helvetica';
import { a4, lineHeight, PdfPage, type TextStyle } from './pdf_page';
import { wrapText } from './wrap_text';

export const left = 36;
export const bodyWidth = a4.width - left - 36;
const top = 36;
const bottom = a4.height - 40;
const footerStyle: TextStyle = { face: 'regular', size: 8, colour: '#616161' };
const footerLine = lineHeight(footerStyle);
const pageNumberWidth = 50;

/** The pages of a report while they are being filled, from the top down. */
export class ReportSheets {
  private readonly pages = [new PdfPage()];
  private readonly footer: readonly string[];
  private readonly footerTop: number;
  /** Where the next thing goes, in points from the upper edge of the page. */
  y = top;

  constructor(footerLabel: string) {
    const { face, size } = footerStyle;
    this.footer = wrapText(footerLabel, face, size, bodyWidth - pageNumberWidth).slice(0, 3);
    this.footerTop = bottom - this.footer.length * footerLine;
  }

  private get bodyBottom(): number {
    return this.footerTop - 10;
  }

  /** How much fits between the upper edge of a page and its footer. */
  get bodyHeight(): number {
    return this.bodyBottom - top;
  }

  get room(): number {
    return this.bodyBottom - this.y;
  }

  startPage(): void {
    this.pages.push(new PdfPage());
    this.y = top;
  }

  /** Starts a page when so much fits on a whole one, but no more on this one. */
  reserve(height: number): void {
    if (height > this.room && height <= this.bodyHeight) this.startPage();
  }

  drawText(line: string, x: number, y: number, style: TextStyle): void {
    this.pages.at(-1)?.drawText(line, x, y, style);
  }

  drawRule(colour: string): void {
    this.pages.at(-1)?.drawRule(left, this.y, bodyWidth, colour);
  }

  drawBox(x: number, width: number, height: number, fill: string | null): void {
    this.pages.at(-1)?.drawBox(x, this.y, width, height, fill);
  }

  /** Every page with its footer. */
  finish(): readonly PdfPage[] {
    for (const [index, page] of this.pages.entries()) {
      this.footer.forEach((line, above) => {
        page.drawText(line, left, this.footerTop + above * footerLine, footerStyle);
      });
      const number = `${index + 1} / ${this.pages.length}`;
      const x = left + bodyWidth - textWidth(number, footerStyle.face, footerStyle.size);
      page.drawText(number, x, (this.footerTop + bottom - footerLine) / 2, footerStyle);
    }
    return this.pages;
  }
}
