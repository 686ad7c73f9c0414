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
  flattenExportPayload(made(content)).map(({ title, headings, rows }) => [
    title,
    ...(headings ? [headings] : []),
    ...rows,
  ]);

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
    'many things in a table, by titles in their own order and without what lies deeper',
    {
      Services: [
        { Au: null, x: 1, Nom: 'B', plus: {} },
        { Statut: 'Actif', Nom: 'A' },
      ],
      Total: { Occupés: 4 },
    },
    [
      ['Total', ['Occupés', '4']],
      ['Services', ['Nom', 'Au', 'Statut', 'x'], ['B', '—', '—', '1'], ['A', '—', 'Actif', '—']],
    ],
  ],
])('%s', (_name, content, sections) => {
  expect(flat(content)).toEqual(sections);
});

test('each line of the sheet begins with the title of its section, and people stand by their names', () => {
  const people = [{ Nom: 'Zola' }, { Nom: '=B' }, { Nom: 'Élie', "N° d'ordre": '00412' }];
  const csv = csvOf(exportSheet({ ...made({ Personnel: people }), kind: 'STAFF_LIST' }));
  expect(csv.split('\n')).toEqual([
    '"Personnel";"Nom";"N° d\'ordre"',
    '"Personnel";"\'=B";"—"',
    '"Personnel";"Élie";"00412"',
    '"Personnel";"Zola";"—"',
    '',
  ]);
});
