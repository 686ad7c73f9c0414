import { seedId } from '../../sandbox/engine/seed_id';
import { decide } from '../../sandbox/test_client';
import { field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilOpensOffline } from '../tuvela';

test('a patient adds an allergy to her record once, and reads which pages wait for her identity', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/records');
  await page.getByRole('radio', { name: 'Allergies' }).check();
  await press(page, 'Ajouter');
  await fill(page, { 'Substance ou médicament': 'Quinine' });
  await page.route('**/rest/v1/allergies*', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Enregistré (déclaré par vous)')).toBeVisible();
  await expect(page.getByText('Quinine', { exact: true })).toHaveCount(1);

  await decide(sandbox, 'expire_identity', 'Nsimba');
  await page.reload();
  await unlock(page);
  await page.getByRole('radio', { name: "Vue d'ensemble" }).check();
  await expect(page.getByText("Cette page s'ouvre dès que votre identité est vérifiée.")).toHaveCount(4);
  await expect(page.getByRole('button', { name: /^Mon cycle/ })).toBeHidden();
});

test('the timeline and the card that were read last are there after a restart without a network', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await open(page, '/records/card');
  await press(page, 'Générer le code QR');
  await expect(page.getByRole('img', { name: 'Code QR de la carte médicale' })).toBeInViewport({ ratio: 1 });
  await open(page, '/measurements');
  await expect(page.getByText('128/82 mmHg')).toBeVisible();
  await open(page, '/records');
  await press(page, 'Historique');
  await expect(page.getByText('Consultation de suivi, tension artérielle').first()).toBeVisible();
  await untilOpensOffline(page);
  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Hors ligne').first()).toBeVisible();
  await expect(page.getByText('Consultation de suivi, tension artérielle').first()).toBeVisible();
  // Neither is an answer for her child, of whom the phone keeps nothing.
  for (const place of ['/records/timeline', '/measurements'] as const) {
    await open(page, `${place}?patient=${seedId('patient Nathan')}&acting`);
    await expect(page.getByRole('alert').filter({ visible: true }).first()).toContainText(
      'Connexion impossible',
    );
    await expect(page.getByText(/^Consultation de suivi|^128\/82 mmHg/)).toHaveCount(0);
  }
  await open(page, '/records/card');
  await expect(page.getByText('Pénicilline, Arachide')).toBeVisible();
  await expect(page.getByRole('img', { name: 'Code QR de la carte médicale' })).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('Hors ligne')).toBeHidden();
});

test('a professional on another phone reads the card that a patient shows', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/records/card');
  const answer = page.waitForResponse('**/rpc/create_record_share');
  await press(page, 'Générer le code QR');
  const { qr } = await (await answer).json();
  await expect(page.getByText(/^Expire dans 14:/)).toBeVisible();

  const phone = await anotherPhone(browser, sandbox);
  const doctor = await phone.newPage();
  await enter(doctor, 'doctor');
  await open(doctor, '/pro/read-card');
  await field(doctor, 'Ou saisir le code').fill(` ${qr.replace('TUVELA:CARD:', '')} `);
  await press(doctor, 'Ouvrir');
  await expect(doctor.getByRole('heading', { name: 'Nsimba Makiese Grâce' })).toBeVisible();
  await expect(doctor.getByText('Pénicilline, Arachide')).toBeVisible();
  await expect(doctor.getByRole('link', { name: /^\+243/ })).toHaveAttribute('href', /^tel:\+243/);
  await phone.close();
});
