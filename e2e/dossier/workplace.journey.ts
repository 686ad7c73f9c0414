import { field, press } from '../filling_in';
import { enter, expect, open, test } from '../tuvela';

test('a workplace that is not listed keeps the name that was searched, and is not lost by a slip', async ({
  page,
}) => {
  await enter(page, 'nurse');
  await open(page, '/application');
  await press(page, /^Spécialités, formation/);
  await press(page, /^(Ajouter un autre|Choisir mon) établissement$/);
  await field(page, "Nom de l'établissement (2 lettres au moins)").fill('Clinique Mapendo');
  await expect(page.getByText('Aucun résultat.')).toBeVisible();
  await press(page, /ne figure pas dans la liste$/);
  const name = field(page, "Nom de l'établissement");
  await expect(name).toHaveValue('Clinique Mapendo');
  await page.goBack();
  await press(page, 'Rester');
  await press(page, 'Ajouter');
  await expect(page.getByText('Clinique Mapendo')).toBeVisible();
});
