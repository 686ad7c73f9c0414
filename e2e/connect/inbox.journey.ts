import type { Page } from '@playwright/test';
import { seedUserId } from '../../sandbox/account/seeds';
import { newDevice } from '../../sandbox/test_client';
import { press } from '../filling_in';
import { enter, expect, open, test, unlock } from '../tuvela';

const onePixel =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

const rows = (page: Page) => page.getByRole('button', { name: /Suivi de|Médecine interne/ });

test('the list of conversations can be filtered and searched', async ({ page }) => {
  await enter(page, 'doctor');
  await open(page, '/connect');
  await expect(rows(page)).toHaveCount(3);
  await page.getByRole('radio', { name: 'Non lus 1' }).check();
  await expect(rows(page)).toHaveCount(1);
  await page.getByRole('radio', { name: 'Patients' }).check();
  await expect(rows(page)).toHaveCount(2);

  const search = page.getByRole('textbox', { name: 'Rechercher dans mes conversations' });
  const searched: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/search_connect')) searched.push(request.postDataJSON().p_query);
  });
  await search.fill(' t ');
  await search.press('Enter');
  await expect(rows(page)).toHaveCount(2);
  await search.fill(' tension ');
  await search.press('Enter');
  await expect(page.getByText('ma tension était à 13/8')).toBeVisible();
  expect(searched).toEqual(['tension']);

  await page.route('**/rpc/search_connect', (route) => route.abort());
  await search.fill('lit 4');
  await search.press('Enter');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await expect(page.getByText('Aucun résultat.')).toHaveCount(0);
  await press(page, 'Effacer');
  await expect(rows(page)).toHaveCount(2);
});

test('conversations open without a network, also after a restart', async ({ page, context }) => {
  await enter(page, 'nurse');
  await open(page, '/connect');
  const conversation = page.getByRole('button', { name: /Médecine interne/ });
  await conversation.waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);
  await context.setOffline(true);
  await expect(page.getByText("Ces informations n'ont pas pu être actualisées.")).toBeVisible();
  await conversation.click();
  await expect(page.getByLabel('Votre message')).toBeEnabled();

  await page.goBack();
  await expect(conversation).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByText(/^Copie enregistrée sur ce téléphone/)).toBeVisible();
  await conversation.click();
  await expect(page.getByLabel('Votre message')).toBeEnabled();
});

test('a face comes over the line once, and is there without a network too', async ({
  page,
  context,
  sandbox,
}) => {
  const doctor = newDevice(sandbox);
  await doctor.signIn('doctor@tuvela.test');
  const p_path = `${seedUserId('DOCTOR')}/1.png`;
  const face = new Blob([Buffer.from(onePixel, 'base64')], { type: 'image/png' });
  await doctor.storage.from('profile-photos').upload(p_path, face);
  await doctor.call('set_my_profile_photo', { p_path });

  const fetched: string[] = [];
  page.on('request', (request) => {
    if (request.method() === 'GET' && request.url().includes(p_path)) fetched.push(request.url());
  });
  const width = () =>
    page.locator('main img').evaluateAll((images) => {
      const widths = images.map((image) => (image as HTMLImageElement).naturalWidth);
      return Math.max(0, ...widths);
    });
  await enter(page, 'patient');
  await open(page, '/connect');
  await expect.poll(width).toBeGreaterThan(0);
  await page.evaluate(() => navigator.serviceWorker.ready);
  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await expect.poll(width).toBeGreaterThan(0);
  expect(fetched).toHaveLength(1);
});

test('who is unavailable is seen so by others', async ({ page, browser, sandbox }) => {
  await enter(page, 'doctor');
  await open(page, '/connect');
  const takesCalls = page.getByRole('switch', { name: 'Disponible pour les appels' });
  await takesCalls.click();
  await expect(page.getByText(/^Vous êtes indisponible/)).toBeVisible();
  await expect(takesCalls).not.toBeChecked();

  const nurse = await (await browser.newContext({ baseURL: sandbox.url, locale: 'fr-CD' })).newPage();
  await enter(nurse, 'nurse');
  await open(nurse, '/connect');
  await expect(
    nurse.getByRole('button', { name: /Médecine interne/ }).getByRole('img', { name: 'Indisponible' }),
  ).toBeVisible();
});

test('a patient finds a doctor in the directory and writes to her', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/connect-new');
  await expect(page.getByText('Mes patients')).toHaveCount(0);
  const search = page.getByRole('textbox', { name: /^Nom, n° d'ordre ou spécialité/ });
  const nobody = page.getByText('Aucun professionnel trouvé.');
  const doctor = page.getByRole('button', { name: /Mukendi.*Cardiologie/ });
  await expect(doctor).toBeVisible();

  await page.route('**/rpc/directory_search', (route) => route.abort());
  await search.fill('cardio');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await expect(nobody).toHaveCount(0);
  await page.unroute('**/rpc/directory_search');
  await press(page, 'Réessayer');
  await expect(doctor).toBeVisible();
  await search.fill('personne de ce nom');
  await expect(nobody).toBeVisible();

  await search.fill('lu');
  const pharmacies = page.getByRole('radio', { name: 'Pharmacie' });
  const hospital = page.getByRole('button', { name: /Hôpital Kasaï Lelu/ });
  await expect(hospital).toBeVisible();
  await pharmacies.check();
  await expect(hospital).toHaveCount(0);
  await pharmacies.click();
  await expect(hospital).toBeVisible();

  await search.fill('CNOM-13907');
  await doctor.click();
  await expect(page).toHaveURL(/#\/connect\/[\w-]+$/);
  await page.goBack();
  await page.goBack();
  await open(page, '/connect');
  await expect(page.getByRole('button', { name: /Demande à/ })).toBeVisible();
});

test('a nurse writes to one of her patients', async ({ page }) => {
  await enter(page, 'nurse');
  await open(page, '/connect-new');
  await page.getByRole('textbox', { name: 'Nom du patient…' }).fill(' grace');
  await page.getByRole('button', { name: /Nsimba Makiese Grâce/ }).click();
  await expect(page).toHaveURL(/#\/connect\/[\w-]+$/);
});
