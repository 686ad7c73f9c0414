import { expect, test } from 'vitest';
import { findSameIngredients } from './same_ingredient';

const dolokin = { dci: 'Paracétamol', brand_name: 'Dolokin' };
const amoxilembe = { dci: 'Amoxicilline', brand_name: 'Amoxilembe' };
const clavulembe = { dci: 'Amoxicilline + acide clavulanique', brand_name: 'Clavulembe' };

test.each([
  [
    'a brand and its ingredient',
    [
      ['Dolokin', [dolokin]],
      ['paracetamol', [dolokin]],
    ],
    ['Paracétamol'],
  ],
  [
    'one part of two',
    [
      ['Amoxicilline (Amoxilembe)', [amoxilembe]],
      ['Clavulembe', [clavulembe]],
    ],
    ['Amoxicilline'],
  ],
  [
    'what the registry only found by a part of a word',
    [
      ['Fer', [dolokin]],
      ['Dolokin', [dolokin]],
    ],
    [],
  ],
  [
    'names that nobody knows',
    [
      ['Sirop de plantes', []],
      ['Tisane', []],
    ],
    [],
  ],
] as const)('%s', (_case, known, ingredients) => {
  expect(findSameIngredients(known).map(({ ingredient }) => ingredient)).toEqual(ingredients);
});
