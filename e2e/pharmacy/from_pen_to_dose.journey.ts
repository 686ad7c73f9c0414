import { seedId } from '../../sandbox/engine/seed_id';
import { choice, field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, open, test, unlock } from '../tuvela';

/** Where it is noon now, one of six doses a day is always still to come today. */
const hoursAhead = 12 - new Date().getUTCHours();
test.use({ timezoneId: `Etc/GMT${hoursAhead < 0 ? '+' : '-'}${Math.abs(hoursAhead)}` });

test('a prescription goes from the pen over the counter to the last dose, and back to the doctor', async ({
  page,
  context,
  browser,
  sandbox,
}) => {
  test.slow();
  const [doctor, pharmacy] = await Promise.all(
    ['doctor', 'pharmacy'].map(async (account) => {
      const phone = await (await anotherPhone(browser, sandbox)).newPage();
      await enter(phone, account);
      return phone;
    }),
  );
  if (!doctor || !pharmacy) throw new Error('A phone is missing');

  await open(doctor, `/pro/patients/${seedId('patient PATIENT')}/prescribe?label=Gr%C3%A2ce`);
  await press(doctor, 'Rechercher un médicament dans le catalogue');
  await doctor.getByRole('textbox').fill('amoxi');
  await doctor.getByRole('button', { name: /^Amoxilembe.*Gélule/ }).click();
  await press(doctor, 'Choisir ce produit');
  await fill(doctor, { Posologie: '1 gélule', Quantité: '20', Unité: 'gélules' });
  await doctor.getByRole('radio', { name: '6', exact: true }).check();
  await press(doctor, 'Enregistrer et signer');
  await expect(doctor.getByRole('dialog')).toContainText('Allergie connue du patient : Pénicilline');
  await press(doctor, 'Signer quand même');
  await expect(doctor.getByText(/^Ordonnance signée/)).toBeVisible();

  await enter(page, 'patient');
  await open(page, '/prescriptions');
  const newest = (phone: typeof page) => phone.locator('[data-holds-rows]').first();
  await expect(newest(page)).toContainText('Amoxicilline (Amoxilembe)');
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => {}));
  await page.waitForTimeout(2000);
  await context.setOffline(true);
  await page.close();
  const patient = await context.newPage();
  await open(patient, '/prescriptions');
  await unlock(patient);
  await newest(patient).getByRole('button', { name: 'Afficher le QR' }).click();
  const code = await patient.getByRole('dialog').getByRole('code').innerText();
  await press(patient, 'Continuer');

  await open(pharmacy, `/pro/pharmacy/${seedId('organisation PHARMACY')}`);
  await fill(pharmacy, { "Code de l'ordonnance (QR)": code });
  await press(pharmacy, 'Ouvrir');
  await press(pharmacy, 'Délivrer depuis le stock (lot)');
  await fill(pharmacy, { Quantité: '12' });
  await press(pharmacy, 'Délivrer');
  await expect(pharmacy.getByText('reste à délivrer : 8')).toBeVisible();

  await context.setOffline(false);
  await newest(patient).getByRole('button', { name: 'Trouver en pharmacie' }).click();
  const offer = patient.locator('[data-holds-rows]').filter({ hasText: 'Pharmacie Bomoyi' });
  await expect(offer).toContainText('× 8');
  await offer.getByRole('button', { name: 'Commander' }).click();
  await patient.getByRole('radio', { name: 'Livraison' }).check();
  await field(patient, /^Adresse de livraison/).fill('12, avenue Colonel-Lukusa');
  await press(patient, 'Envoyer la commande');
  await expect(patient.getByText(/^Commande envoyée/)).toBeVisible();

  await press(pharmacy, 'Commandes');
  const order = pharmacy.getByRole('article', { name: 'Nsimba Makiese Grâce' });
  await order.getByRole('button', { name: 'Accepter' }).click();
  await press(pharmacy, 'Continuer');
  await order.getByRole('button', { name: 'Partie en livraison' }).click();
  await order.getByRole('button', { name: 'Remise au patient' }).click();
  await expect(order.getByText('Remise', { exact: true })).toBeVisible();

  await open(patient, '/medications');
  const dose = patient.locator('[data-holds-rows]').filter({ hasText: 'Amoxicilline (Amoxilembe)' });
  await dose.getByRole('button', { name: 'Pris', exact: true }).last().click();
  await expect(dose.getByText(/· Prise$/)).toBeVisible();
  await press(patient, 'Signaler un effet indésirable');
  await choice(patient, 'Médicament concerné').selectOption('Amoxicilline (Amoxilembe)');
  await field(patient, 'Que ressentez-vous ?').fill('Plaques rouges');
  await press(patient, 'Envoyer');
  await expect(patient.getByText(/^Votre équipe de soins est prévenue/)).toBeVisible();

  await open(doctor, '/pro/worklist');
  await doctor.getByRole('button', { name: /Effet indésirable déclaré/ }).click();
  await expect(doctor.getByText('Plaques rouges')).toBeVisible();
});
