import { inflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { textWidth } from './helvetica';
import { layOutReport } from './report_layout';
import type { ReportContent } from './report_pdf';

interface DrawnText {
  text: string;
  bold: boolean;
  right: number;
  baseline: number;
}

const unescaped = (text: string) => text.replace(/\\(.)/g, '$1');

/** Opens a document as a reader does, from its cross-reference table on, and lists the texts of each page. */
async function open(content: Partial<ReportContent>) {
  const bytes = await layOutReport({
    title: 'Titre',
    introLines: [],
    sections: [],
    footerLabel: 'Pied',
    ...content,
  });
  const file = Buffer.from(bytes).toString('latin1');
  const table = file.slice(Number(/startxref\n(\d+)/.exec(file)?.[1]));
  const objects = [...table.matchAll(/^(\d{10}) 00000 n $/gm)].map(([, position], index) => {
    const object = file.slice(Number(position));
    expect(object.startsWith(`${index + 1} 0 obj\n`)).toBe(true);
    return object;
  });
  const kids = /\/Kids \[(.*?)\]/.exec(objects[1] ?? '')?.[1]?.match(/\d+(?= 0 R)/g) ?? [];
  const pages = kids.map((kid) => {
    const stream = objects[Number(/\/Contents (\d+)/.exec(objects[Number(kid) - 1] ?? '')?.[1]) - 1] ?? '';
    const start = stream.indexOf('stream\n') + 7;
    const length = Number(/\/Length (\d+)/.exec(stream)?.[1]);
    const drawing = inflateSync(Buffer.from(stream.slice(start, start + length), 'latin1')).toString(
      'latin1',
    );
    return [...drawing.matchAll(/\/F(\d) ([\d.]+) Tf ([\d.]+) ([\d.]+) Td \((.*)\) Tj/g)].map(
      ([, font, size, x, baseline, escaped = '']): DrawnText => {
        const text = unescaped(escaped);
        const bold = font === '2';
        const width = textWidth(text, bold ? 'bold' : 'regular', Number(size));
        return { text, bold, right: Number(x) + width, baseline: Number(baseline) };
      },
    );
  });
  for (const drawn of pages.flat()) {
    expect(drawn.right).toBeLessThanOrEqual(559.3);
    expect(drawn.baseline).toBeGreaterThanOrEqual(40);
  }
  return { file, pages, texts: pages.map((page) => page.map(({ text }) => text)) };
}

test('a short report keeps its accents and brackets, and replaces what the fonts lack', async () => {
  const { file, texts } = await open({
    title: 'Compte rendu — (Élodie)',
    introLines: ['Né(e) le : 3 févr. 1991 \\ N’Sele', 'Score ≥ 2 → œdème 😀'],
    sections: [{ title: 'Conseils', lines: ['Repos.\nBoire.'], rows: [] }],
    footerLabel: 'Tuvela RDC — Compte rendu',
    tableHeaders: ['Élément', 'Valeur'],
  });
  expect(texts).toEqual([
    [
      'Compte rendu - (Élodie)',
      "Né(e) le : 3 févr. 1991 \\ N'Sele",
      'Score >= 2 -> oedème',
      'Conseils',
      'Repos.',
      'Boire.',
      'Tuvela RDC - Compte rendu',
      '1 / 1',
    ],
  ]);
  expect(file).toContain('/Title (Compte rendu - \\(Élodie\\)) /Creator (Tuvela RDC)');
});

const rows = Array.from({ length: 90 }, (_, index) => [`Ligne ${index + 1}`, String(index)]);

test.each([
  ['table headers', { tableHeaders: ['Élément', 'Valeur'] }, rows],
  ['the first row', {}, [['Élément', 'Valeur'], ...rows]],
])('a long table repeats %s as its heading on every page', async (_, headers, tableRows) => {
  const { pages, texts } = await open({
    ...headers,
    sections: [{ title: 'Liste', lines: [], rows: tableRows }],
  });
  expect(pages).toHaveLength(3);
  for (const page of pages) {
    expect(page.filter(({ bold }) => bold).map(({ text }) => text)).toEqual(
      page === pages[0] ? ['Titre', 'Liste', 'Élément', 'Valeur'] : ['Élément', 'Valeur'],
    );
  }
  expect(texts.map((page) => page.at(-1))).toEqual(['1 / 3', '2 / 3', '3 / 3']);
  expect(texts.flat().filter((text) => text.startsWith('Ligne'))).toEqual(rows.map(([name]) => name));
});

test('a table of people takes a line for each, in columns that fit them', async () => {
  const headings = ['Nom', 'Fonction', 'Service', "N° d'ordre", 'Du', 'Au', 'Statut'];
  const people = Array.from({ length: 120 }, (_, index) => [
    `Mukendi Kalombo Alphonsine ${index}`,
    'Infirmière',
    'Médecine interne',
    `CNOM-${index}`,
    '01/01/2027',
    '—',
    'Approuvée',
  ]);
  const { pages } = await open({
    tableHeaders: ['Élément', 'Valeur'],
    sections: [{ title: 'Personnel', lines: [], headings, rows: people }],
  });
  expect(pages.length).toBeLessThanOrEqual(5);
  const cells = pages.flat().filter(({ text }) => text === 'Infirmière');
  expect(cells).toHaveLength(120);
  expect(pages[1]?.slice(0, 7).map(({ text }) => text)).toEqual(headings);
});

test('a section can say that its first row is one like the others', async () => {
  const section = {
    title: 'Autres',
    lines: [],
    rows: [['BCG', '3 mars 2020', ''], ['Polio']],
    firstRowIsPlain: true,
  };
  const { pages } = await open({ sections: [section] });
  expect(pages[0]?.find(({ text }) => text === 'BCG')?.bold).toBe(false);
});

test('texts wider than their cell and rows taller than a page lose nothing', async () => {
  const words = Array.from({ length: 2500 }, (_, index) => `mot${index}`);
  const long = 'x'.repeat(60);
  const heading = ['Remarques', 'Source', 'Code'];
  const { texts } = await open({
    sections: [
      {
        title: 'Notes',
        lines: [],
        rows: [heading, [words.join(' '), 'Prix convenu 1\u202f500 000\u00a0CDF', long]],
      },
    ],
  });
  expect(texts.length).toBeGreaterThan(2);
  const all = texts.flat();
  expect(all.join(' ').match(/mot\d+/g)).toEqual(words);
  expect(all.filter((text) => /^x+$/.test(text)).join('')).toBe(long);
  expect(all).toContain('1 500 000 CDF');
});

test('a footer that needs two lines stands whole below the text of every page', async () => {
  const footerLabel = `Compte rendu — ${'Mukendi wa Kalombo '.repeat(7)}— 3 mars 2027`;
  const { pages } = await open({ footerLabel, introLines: Array.from({ length: 90 }, () => 'Texte') });
  expect(pages).toHaveLength(2);
  for (const page of pages) {
    const [lastText, ...footer] = page.slice(-4);
    expect(footer.map(({ text }) => text).join(' ')).toMatch(/^Compte rendu - .* - 3 mars 2027 \d \/ 2$/);
    expect(lastText?.baseline).toBeGreaterThan((footer[0]?.baseline ?? 0) + 8);
  }
});

test('a heading taller than a page still leaves room for the rows', async () => {
  const { texts } = await open({
    tableHeaders: ['titre '.repeat(3000)],
    sections: [{ title: 'T', lines: [], rows: [['a']] }],
  });
  expect(texts.at(-1)).toContain('a');
});

test('a section title moves to the next page with the first of its lines', async () => {
  const filling = Array.from({ length: 59 }, () => 'Introduction');
  const { texts } = await open({
    introLines: filling,
    sections: [{ title: 'Suite', lines: ['Texte'], rows: [] }],
  });
  expect(texts[1]).toEqual(['Suite', 'Texte', 'Pied', '2 / 2']);
});
