import type { Page } from '@playwright/test';
import { seedPhotoCaseId } from '../../sandbox/photos/seeds';
import { choice, field, fill, press, takePhoto } from '../filling_in';
import {
  anotherPhone,
  enter,
  expect,
  loseAnswer,
  open,
  test,
  unlock,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';

const opinion = 'Nettoyez à l’eau propre. Une nouvelle photo dans trois jours.';

async function addPhoto(page: Page): Promise<void> {
  await press(page, 'Ajouter une photo');
  await takePhoto(page, () => press(page, 'Prendre une photo'));
}

const photos = (page: Page) => page.getByRole('button', { name: /^Photo du / });

async function sendTo(page: Page, button: string, doctor: RegExp): Promise<void> {
  await press(page, button);
  await press(page, doctor);
}

test('a wound is shown to one doctor, without a network in between, and comes back with an opinion', async ({
  page,
  context,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'patient');
  await open(page, '/photos');
  await press(page, 'Nouvelle photo médicale');
  await page.getByRole('radio', { name: 'Plaie' }).check();
  await choice(page, 'Partie du corps').selectOption('Main gauche');
  await fill(page, { 'Description (depuis quand, évolution, douleur…)': 'Brûle depuis hier' });
  // The first answer is lost; the case exists once all the same.
  await page.route('**/rpc/create_photo_case', loseAnswer, { times: 1 });
  await press(page, 'Continuer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Continuer');
  await expect(page.getByText("Aucune photo pour l'instant.")).toBeVisible();
  await sendTo(page, 'Envoyer à mon médecin', /Tshimanga/);
  await expect(page.getByText('La photo du recto est obligatoire.')).toBeVisible();

  await untilOpensOffline(page);
  await context.setOffline(true);
  await addPhoto(page);
  await expect(page.getByText(/^Image non envoyée/)).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByText(/^Image non envoyée/)).toBeVisible();
  // What the phone has kept of this case is no answer for another one.
  const shown = new URL(page.url()).hash.slice(1);
  await open(page, `/photos/${seedPhotoCaseId('rash')}`);
  await expect(page.getByText(/^(Plaque qui démange|Connexion impossible)/).first()).toBeVisible();
  await open(page, shown);
  await context.setOffline(false);
  await expect(photos(page)).toHaveCount(1);
  await expect(page.getByText(/^Image non envoyée/)).toBeHidden();
  // They have arrived, and nobody looks at them.
  const isUnseen = page.getByText(/^Aucun médecin n'a /);
  await expect(isUnseen).toBeVisible();
  await sendTo(page, 'Envoyer à mon médecin', /Tshimanga/);
  await expect(page.getByText("En attente de l'avis du médecin")).toBeVisible();
  await expect(isUnseen).toBeHidden();

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, '/notifications');
  await doctor.getByRole('button', { name: /^Un patient vous envoie des photos/ }).click();
  await expect(doctor.getByText('Brûle depuis hier')).toBeVisible();
  await photos(doctor).click();
  await expect(doctor.getByRole('button', { name: 'Agrandir' })).toBeVisible();
  await doctor.goBack();
  await expect(doctor.getByText(/^Allergies connues.*Pénicilline/)).toBeVisible();
  await press(doctor, "Envoyer l'avis");
  await expect(doctor.getByText('Ce champ est obligatoire.')).toBeVisible();
  const written = field(doctor, /^Votre avis/);
  await written.fill(opinion);
  // A phone call may take the page.
  await untilWritten(doctor, opinion);
  await doctor.reload();
  await unlock(doctor);
  await expect(written).toHaveValue(opinion);
  await addPhoto(page);
  await expect(photos(page)).toHaveCount(2);
  await press(doctor, "Envoyer l'avis");
  await expect(doctor.getByText(/^De nouvelles photos sont arrivées/)).toBeVisible();
  await press(doctor, "Envoyer l'avis");
  await expect(doctor.getByText('Avis envoyé au patient.')).toBeVisible();
  // Where she prescribes what the photos call for.
  await press(doctor, 'Ouvrir le dossier');
  await expect(doctor.getByRole('button', { name: 'Rédiger une ordonnance' })).toBeVisible();
  await doctor.goBack();

  await open(page, '/notifications');
  await page.getByRole('button', { name: /^Un médecin a examiné vos photos/ }).click();
  await expect(page.getByText(opinion)).toBeVisible();
  await expect(isUnseen).toBeHidden();
  await addPhoto(page);
  await expect(photos(page)).toHaveCount(3);
  await expect(isUnseen).toBeVisible();
  const address = new URL(page.url()).hash.slice(1);
  await sendTo(page, 'Renvoyer au médecin', /Mukendi/);
  await expect(page.getByText("En attente de l'avis du médecin")).toBeVisible();

  // It belongs to the doctor whom she has chosen now, also for whoever types its address.
  await doctor.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(doctor.getByText('Brûle depuis hier')).toBeHidden();
  await open(doctor, '/pro/photos');
  await open(doctor, `/pro${address}`);
  await expect(doctor.getByRole('button', { name: 'Réessayer' })).toBeVisible();
  await expect(doctor.getByText('Brûle depuis hier')).toBeHidden();
});

test('a phone whose camera takes the page photographs within the application from then on', async ({
  page,
}) => {
  await enter(page, 'patient');
  await open(page, `/photos/${seedPhotoCaseId('rash')}`);
  await press(page, 'Ajouter une photo');
  const camera = page.waitForEvent('filechooser');
  await press(page, 'Prendre une photo');
  await camera;
  await page.reload();
  await unlock(page);
  await expect(page.getByText(/^Le téléphone a fermé Tuvela/)).toBeVisible();
  await press(page, 'Ajouter une photo');
  await press(page, 'Prendre une photo');
  await press(page, 'Photographier');
  await expect(photos(page)).toHaveCount(2);
  await expect(page.getByText(/^Le téléphone a fermé Tuvela/)).toBeHidden();
});
