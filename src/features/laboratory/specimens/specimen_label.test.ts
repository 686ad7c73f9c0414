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
  type: 'Sang “EDTA” — Patient : MBAYO Merveille (1988)',
  collected_at: '2026-12-31T23:09:22.123456+00:00',
  tests: ['Potassium', 'Sodium'],
};
const [width, height] = [65, 62];
const textsOf = (label: typeof specimen) => linesOf(label, width, height).map(({ text }) => text);

test('a label begins with whose tube it is, and says when it was taken by the clock on the wall', () => {
  expect(textsOf(specimen)).toEqual([
    'MBAYO Merveille',
    '(1988)',
    'TV48120937',
    'Sang "EDTA"',
    '2027-01-01 00:09:22',
    'Potassium, Sodium',
  ]);
  expect(textsOf({ ...specimen, type: 'Urine' }).slice(0, 2)).toEqual(['TV48120937', 'Urine']);
});

test('the tests give way to a long name, which is printed whole, and nothing leaves the paper', () => {
  const tests = ['Numération formule sanguine', 'Hémoglobine glyquée', 'Bilan hépatique', 'Ionogramme'];
  const name = 'KAPINGA WA MBOMBO Marie-Merveille Bénédicte (1988)';
  const lines = linesOf({ ...specimen, type: `Liquide — Patient : ${name}`, tests }, width, height);
  expect(lines.map(({ text }) => text).join(' ')).toContain(name);
  for (const { text, style } of lines) expect(textWidth(text, style.face, style.size)).toBeLessThan(width);
  const shorter = textsOf({ ...specimen, tests });
  expect(shorter.at(-1)).toMatch(/\.\.\.$/);
});

test('the page is exactly as large as the label on the roll', async () => {
  const file = new TextDecoder('latin1').decode(await buildSpecimenLabel(specimen));
  expect(file).toContain('/MediaBox [0 0 175.75 113.39]');
  expect(file).toContain('/PrintScaling /None');
  expect(file).toContain('/Title (Etiquette TV48120937)');
});
