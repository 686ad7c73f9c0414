import decodeQR from 'qr/decode.js';
import { expect, test } from 'vitest';
import { writePdfFile } from './pdf_file';
import { millimetres, PdfPage } from './pdf_page';

const label = { width: millimetres(62), height: millimetres(40) };
const dotsPerPoint = 4;

/** Blackens what a page draws as squares, the way a printer does. */
function print({ content, paper }: PdfPage) {
  const width = Math.round(paper.width * dotsPerPoint);
  const height = Math.round(paper.height * dotsPerPoint);
  const data = new Uint8Array(width * height * 3).fill(255);
  for (const [, ...box] of content.matchAll(/([\d.]+) ([\d.]+) ([\d.]+) ([\d.]+) re/g)) {
    const [x = 0, y = 0, side = 0] = box.map((points) => Number(points) * dotsPerPoint);
    for (let row = Math.round(height - y - side); row < Math.round(height - y); row += 1)
      data.fill(0, (row * width + Math.round(x)) * 3, (row * width + Math.round(x + side)) * 3);
  }
  return { width, height, data };
}

test('a scanner reads the code on a printed label, whose paper is as small as the label', async () => {
  const page = new PdfPage(label);
  page.drawQrCode('ECH-2027-000481', millimetres(6), millimetres(5), millimetres(30));
  expect(decodeQR(print(page))).toBe('ECH-2027-000481');
  const file = Buffer.from(await writePdfFile([page], 'Etiquette')).toString('latin1');
  expect(file).toContain('/MediaBox [0 0 175.75 113.39]');
});
