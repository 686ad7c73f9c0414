import { expect, test } from 'vitest';
import { withoutBrand } from './without_brand';

test.each([
  ['Paracétamol (Dolokin)', 'Paracétamol'],
  ['Fer (sulfate) + acide folique (Fersanté)', 'Fer (sulfate) + acide folique'],
  ['Fer (sulfate) + acide folique', 'Fer (sulfate) + acide folique'],
  ['(Dolokin)', ''],
])('without its brand %s is %s', (name, ingredient) => {
  expect(withoutBrand(name)).toBe(ingredient);
});
