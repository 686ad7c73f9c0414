import { type PdfPage, pdfString } from './pdf_page';

/** The characters of a PDF's own syntax and of its standard fonts are one byte each. */
const bytesOf = (text: string) => Uint8Array.from(text, (character) => character.charCodeAt(0));

async function deflate(text: string): Promise<Uint8Array<ArrayBuffer>> {
  const compressed = new Blob([bytesOf(text)]).stream().pipeThrough(new CompressionStream('deflate'));
  return new Uint8Array(await new Response(compressed).arrayBuffer());
}

function pdfDate(date: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  const day = `${date.getFullYear()}${two(date.getMonth() + 1)}${two(date.getDate())}`;
  const ahead = -date.getTimezoneOffset();
  const zone = `${ahead < 0 ? '-' : '+'}${two(Math.floor(Math.abs(ahead) / 60))}'${two(Math.abs(ahead) % 60)}'`;
  return `D:${day}${two(date.getHours())}${two(date.getMinutes())}${two(date.getSeconds())}${zone}`;
}

const font = (name: string) =>
  `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;

export async function writePdfFile(
  pages: readonly PdfPage[],
  title: string,
  /** For a label, which printers mustn't fit to their paper. */
  { isExact = false } = {},
): Promise<Uint8Array<ArrayBuffer>> {
  const contents = await Promise.all(pages.map(({ content }) => deflate(content)));
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  const positions: number[] = [];
  let length = 0;

  const write = (data: string | Uint8Array<ArrayBuffer>) => {
    const bytes = typeof data === 'string' ? bytesOf(data) : data;
    chunks.push(bytes);
    length += bytes.length;
  };
  const writeObject = (dictionary: string, stream?: Uint8Array<ArrayBuffer>) => {
    positions.push(length);
    write(`${positions.length} 0 obj\n${dictionary}\n`);
    if (stream) {
      write('stream\n');
      write(stream);
      write('\nendstream\n');
    }
    write('endobj\n');
  };

  // Objects refer to each other by number, in the order in which they are written here.
  const firstPage = 6;
  const pageReferences = pages.map((_, index) => `${firstPage + 2 * index} 0 R`).join(' ');
  // The second line tells programs that pass the file on that it isn't text.
  write('%PDF-1.4\n%âãÏÓ\n');
  const preferences = `/DisplayDocTitle true${isExact ? ' /PrintScaling /None' : ''}`;
  writeObject(`<< /Type /Catalog /Pages 2 0 R /ViewerPreferences << ${preferences} >> >>`);
  writeObject(
    `<< /Type /Pages /Count ${pages.length} /Kids [${pageReferences}]` +
      ' /Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> >>',
  );
  writeObject(font('Helvetica'));
  writeObject(font('Helvetica-Bold'));
  writeObject(
    `<< /Title ${pdfString(title)} /Creator (Tuvela RDC) /CreationDate ${pdfString(pdfDate(new Date()))} >>`,
  );
  for (const [index, content] of contents.entries()) {
    const { width = 0, height = 0 } = pages[index]?.paper ?? {};
    const box = `/MediaBox [0 0 ${width.toFixed(2)} ${height.toFixed(2)}]`;
    writeObject(`<< /Type /Page /Parent 2 0 R ${box} /Contents ${positions.length + 2} 0 R >>`);
    writeObject(`<< /Length ${content.length} /Filter /FlateDecode >>`, content);
  }

  const tablePosition = length;
  const entries = positions.map((position) => `${String(position).padStart(10, '0')} 00000 n \n`).join('');
  write(`xref\n0 ${positions.length + 1}\n0000000000 65535 f \n${entries}`);
  write(`trailer\n<< /Size ${positions.length + 1} /Root 1 0 R /Info 5 0 R >>\n`);
  write(`startxref\n${tablePosition}\n%%EOF\n`);
  return new Uint8Array(await new Blob(chunks).arrayBuffer());
}
