import { expect, test } from 'vitest';
import { speaksOfDeath } from './speaks_of_death';

test.each([
  ['Décédé à 4 h 10', true],
  ['DÉCÈS constaté par le Dr Zola', true],
  ['patiente decedee cette nuit', true],
  ['Elle est morte à 6 h', true],
  ["N'a pas survécu à l'hémorragie", true],
  ['Died at 04:10', true],
  ['Repos, contrôle dans une semaine', false],
  ["Accouchement d'un enfant mort-né, contrôle dans six semaines", false],
  ['Régime sans mortadelle', false],
])('%s', (text, speaks) => {
  expect(speaksOfDeath(text)).toBe(speaks);
});
