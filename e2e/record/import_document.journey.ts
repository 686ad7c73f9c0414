import { press } from '../filling_in';
import { enter, expect, open, test, unlock } from '../tuvela';

test('a paper is photographed within the application where the phone’s camera has taken the page', async ({
  page,
}) => {
  await enter(page, 'patient');
  await open(page, '/records');
  await page.getByRole('radio', { name: 'Fichiers' }).check();
  await press(page, 'Importer un PDF ou une image');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Prendre en photo');
  await chooser;
  // The phone closes the application meanwhile.
  await page.reload();
  await unlock(page);
  await page.getByRole('radio', { name: 'Fichiers' }).check();
  await press(page, 'Importer un PDF ou une image');
  await press(page, 'Prendre en photo');
  await press(page, 'Photographier');
  await press(page, 'Ajouter');
  await expect(page.getByText('Document ajouté au dossier.')).toBeVisible();
});
