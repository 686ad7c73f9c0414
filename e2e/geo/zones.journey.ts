import { expect, open, test } from '../tuvela';

test('a newcomer finds her village, although a list that she no longer needs comes late', async ({
  page,
}) => {
  await open(page, '/sign-up');
  await page.getByRole('button', { name: 'Mon dossier, mes médecins' }).click();
  await page.getByRole('textbox', { name: 'Nom', exact: true }).fill('Tshibola');
  await page.getByLabel('Prénom').fill('Astrid');
  await page.getByLabel('Jour').fill('12');
  await page.getByLabel('Mois').selectOption('mars');
  await page.getByLabel('Année').fill('1994');
  await page.getByLabel('Sexe à la naissance').selectOption('Féminin');
  await page.getByRole('button', { name: 'Suivant' }).click();

  let arrive = () => {};
  const lateness = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const listOfTshopo = /geo_zones.*eq\.CD-TO&/;
  await page.route(listOfTshopo, async (route) => {
    await lateness;
    await route.continue();
  });
  const city = page.getByLabel('Ville ou territoire');
  await page.getByLabel('Province').selectOption('Tshopo');
  await page.getByLabel('Province').selectOption('Kasaï-Central');
  await city.selectOption('Dibaya');
  const arrived = page.waitForResponse(listOfTshopo);
  arrive();
  await arrived;
  await page.getByLabel('Secteur / chefferie').selectOption('Dibataie');
  await expect(city.getByRole('option', { name: 'Kananga' })).toBeAttached();
  await expect(city).toHaveValue('CD-KC-DIB');
});
