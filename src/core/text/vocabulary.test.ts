import { expect, test } from 'vitest';
import type { PickLocalized } from './language';
import { vocabulary } from './vocabulary';

const inFrench: PickLocalized = (french) => french;

test.each([
  [undefined, 'toString', 'toString', 'grey'],
  [undefined, null, '', 'grey'],
  ['OTHER', 'NEW', 'Autre', 'blue'],
  [['Inconnu', 'Unknown', 'red'], null, 'Inconnu', 'red'],
  [['Inconnu', 'Unknown', 'red'], 'NGO', 'ONG', 'grey'],
] as const)('with %o for what is not listed, %s reads "%s" in %s', (otherwise, code, label, tone) => {
  const words = vocabulary({ NGO: ['ONG', 'NGO'], OTHER: ['Autre', 'Other', 'blue'] }, otherwise);
  expect([words.label(inFrench, code), words.tone(code)]).toEqual([label, tone]);
});
