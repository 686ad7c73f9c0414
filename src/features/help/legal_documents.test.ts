import { expect, test } from 'vitest';
import { legalBlocks } from './legal_blocks';
import { firstOfEachCode } from './legal_documents';

test.each([
  ['CHAPITRE 1 — OBJET', 'chapter'],
  ['PRÉAMBULE', 'chapter'],
  ['PREAMBLE', 'chapter'],
  ['CHAPITRES', 'paragraph'],
  ['Article 12 — Prix', 'article'],
  ['Article 12 - Prix', 'paragraph'],
  ['article 12 — Prix', 'paragraph'],
  ['-sans espace', 'paragraph'],
])('"%s" is a %s', (line, kind) => {
  expect(legalBlocks(`\n  ${line}  \n`)).toEqual([{ kind, text: line }]);
});

test('lines with a dash become one list, whatever stands between them and the margin', () => {
  expect(legalBlocks('Vous pouvez :\n  - lire ;\n\n- corriger.\nMerci.')).toEqual([
    { kind: 'paragraph', text: 'Vous pouvez :' },
    { kind: 'list', lines: ['lire ;', 'corriger.'] },
    { kind: 'paragraph', text: 'Merci.' },
  ]);
});

test('only the newest version of a document counts', () => {
  const row = (code: string, version: number) => ({
    ...{ code, version, status: 'ACTIVE' },
    ...{ title_fr: '', title_en: '', body_fr: '', body_en: '' },
  });
  const shown = firstOfEachCode([row('TERMS', 3), row('TERMS', 2), row('PRIVACY', 1)]);
  expect(shown.map(({ code, version }) => `${code} ${version}`)).toEqual(['TERMS 3', 'PRIVACY 1']);
});
