import { afterAll, beforeAll, expect, test } from 'vitest';
import { textWidth } from '../../../core/pdf/helvetica';
import { buildSpecimenLabel, linesOf } from './specimen_label';

const machineZone = process.env.TZ;
beforeAll(() => {
  process.env.TZ = 'Africa/Kinshasa';
});
afterAll(() => {
  if (machineZone === undefined) delete process.env.TZ;
  else process.env.TZ = machineZone;
});

const specimen = {
  code: 'TV48120937',
  type: 'Sang “EDTA”',
  collected_at: '2026-12-31T23:09:22.123456+00:00',
  tests: ['Potassium', 'Sodium'],
};
const width = 65;

test('a label says in plain signs what was taken, and when by the clock on the wall', () => {
  expect(linesOf(specimen, width).map(({ text }) => text)).toEqual([
    'TV48120937',
    'Sang "EDTA"',
    '2027-01-01 00:09:22',
    'Potassium, Sodium',
  ]);
  expect(linesOf({ ...specimen, tests: null }, width).at(-1)?.text).toBe('');
});

test('a long list of tests ends in dots, and nothing leaves the paper', () => {
  const tests = ['Numération formule sanguine', 'Hémoglobine glyquée', 'Bilan hépatique', 'Ionogramme'];
  const lines = linesOf({ ...specimen, type: 'Liquide céphalo-rachidien, tube stérile', tests }, width);
  expect(lines).toHaveLength(7);
  expect(lines.at(-1)?.text).toMatch(/\.\.\.$/);
  for (const { text, style } of lines) expect(textWidth(text, style.face, style.size)).toBeLessThan(width);
});

test('the page is exactly as large as the label on the roll', async () => {
  const file = new TextDecoder('latin1').decode(await buildSpecimenLabel(specimen));
  expect(file).toContain('/MediaBox [0 0 175.75 113.39]');
  expect(file).toContain('/PrintScaling /None');
  expect(file).toContain('/Title (Etiquette TV48120937)');
});
