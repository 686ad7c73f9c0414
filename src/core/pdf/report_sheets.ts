import { textWidth } from './helvetica';
import { a4, lineHeight, PdfPage, type TextStyle } from './pdf_page';
import { wrapText } from './wrap_text';

export const left = 36;
export const bodyWidth = a4.width - left - 36;
const top = 36;
const footerStyle: TextStyle = { face: 'regular', size: 8, colour: '#616161' };
const footerTop = a4.height - 40 - lineHeight(footerStyle);
const bodyBottom = footerTop - 10;
export const bodyHeight = bodyBottom - top;

/** The pages of a report while they are being filled, from the top down. */
export class ReportSheets {
  private readonly pages = [new PdfPage()];
  /** Where the next thing goes, in points from the upper edge of the page. */
  y = top;

  get room(): number {
    return bodyBottom - this.y;
  }

  startPage(): void {
    this.pages.push(new PdfPage());
    this.y = top;
  }

  /** Starts a page when so much fits on a whole one, but no more on this one. */
  reserve(height: number): void {
    if (height > this.room && height <= bodyHeight) this.startPage();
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
  finish(footerLabel: string): readonly PdfPage[] {
    const { face, size } = footerStyle;
    for (const [index, page] of this.pages.entries()) {
      const number = `${index + 1} / ${this.pages.length}`;
      const numberWidth = textWidth(number, face, size);
      const [label = ''] = wrapText(footerLabel, face, size, bodyWidth - numberWidth - 12);
      page.drawText(label, left, footerTop, footerStyle);
      page.drawText(number, left + bodyWidth - numberWidth, footerTop, footerStyle);
    }
    return this.pages;
  }
}
