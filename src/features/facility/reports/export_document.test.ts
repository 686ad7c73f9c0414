import { expect, test } from 'vitest';
import type { ExportRow } from '../../../../contract/facility/exports';
import { csvOf } from '../../../core/text/sheet';
import { exportSheet, flattenExportPayload } from './export_document';

const made = (content: Record<string, unknown>): ExportRow => ({
  export_id: 'x',
  kind: 'SERVICES',
  version: 3,
  generated_at: '2027-01-01T08:00:00Z',
  generated_by: null,
  template_notice: 'Modèle interne',
  ...content,
});

const flat = (content: Record<string, unknown>) =>
  flattenExportPayload(made(content)).map(({ title, rows }) => [title, ...rows]);

test.each([
  [
    'nested maps before the plain fields of their parent',
    { name: 'Elikya', address: { city: 'Gombe', geo: { lat: -4.3 } }, services: ['A', 'B'] },
    [
      ['name', ['name', 'Elikya']],
      ['address — geo', ['lat', '-4.3']],
      ['address', ['city', 'Gombe']],
      ['services', ['1', 'A'], ['2', 'B']],
    ],
  ],
  ['an empty list', { Stagiaires: [] }, [['Stagiaires', ['—', '']]]],
  ['an empty map', { Adresse: {} }, []],
  ['a missing value', { Adresse: { Ville: null } }, [['Adresse', ['Ville', '—']]]],
  [
    'rows of a list without what lies deeper',
    { Lits: [{ Salle: 'A', Lits: 4, plus: { x: 1 } }] },
    [['Lits', ['1', 'Salle: A ; Lits: 4']]],
  ],
])('%s', (_name, content, sections) => {
  expect(flat(content)).toEqual(sections);
});

test('each line of the sheet begins with the title of its section', () => {
  const csv = csvOf(exportSheet(made({ Services: [{ Nom: 'A' }, { Nom: '=B' }, { Nom: 'C' }] })));
  expect(csv.split('\n')).toHaveLength(4);
  expect(csv).toContain('"Services";"2";"Nom: =B"\n');
});
