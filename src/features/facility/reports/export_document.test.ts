import { expect, test } from 'vitest';
import type { ExportRow } from '../../../../contract/facility/exports';
import { csvOf } from '../../../core/text/sheet';
import { exportSheet, reportSections } from './export_document';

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
  reportSections(made(content)).map(({ title, headings, rows }) => [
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
    'many things in a table, in the order of the answer and without what lies deeper',
    {
      Services: [
        { Nom: 'B', Au: '1er mars', x: 1, plus: {} },
        { Nom: 'A', Statut: 'Actif', Au: null },
      ],
      Total: { Occupés: 4 },
    },
    [
      ['Services', ['Nom', 'Statut', 'Au', 'x'], ['B', '—', '1er mars', '1'], ['A', 'Actif', '—', '—']],
      ['Total', ['Occupés', '4']],
    ],
  ],
])('%s', (_name, content, sections) => {
  expect(flat(content)).toEqual(sections);
});

test('the sheet has everything in two columns, as it came', () => {
  const beds = [{ label: 'A', state: 'AVAILABLE', note: null, since: {} }, 'B'];
  const csv = csvOf(exportSheet(made({ total: 2, beds, ward: { geo: { lat: 1 }, name: '=B' }, rooms: [] })));
  expect(csv.split('\n')).toEqual([
    '"total";"total";"2"',
    '"beds";"1";"label: A ; state: AVAILABLE ; note: —"',
    '"beds";"2";"B"',
    '"ward — geo";"lat";"1"',
    `"ward";"name";"'=B"`,
    '"rooms";"—";""',
    '',
  ]);
});
