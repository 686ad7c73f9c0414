import { enter, expect, open, test } from '../tuvela';

test('a long page is printed to its end', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/records');
  await expect(page.getByRole('heading', { name: 'Personne à contacter' })).toBeAttached();
  const sheets = (await page.pdf({ format: 'A4' })).toString('latin1').match(/\/Type \/Page\b/g);
  expect(sheets?.length).toBeGreaterThan(2);
});
