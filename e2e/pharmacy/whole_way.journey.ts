import { seedId } from '../../sandbox/engine/seed_id';
import { button, field, press } from '../filling_in';
import { scanWithScanner } from '../scanner';
import { anotherPhone, enter, expect, open, test, unlock, untilOpensOffline } from '../tuvela';
import { checks, choose, chooseLot, noonZone, openDesk, sign } from './prescription_steps';

/** One of six doses a day is always still to come today. */
test.use({ timezoneId: noonZone });

test('a prescription goes from the pen to the counter, to her door and back to the doctor', async ({
  page: doctor,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${seedId('patient PATIENT')}/prescribe?label=Gr%C3%A2ce`);
  await choose(doctor, 1, 'amoxi', /^Amoxilembe.*Gélule/);
  await doctor.keyboard.type('1 gélule');
  await press(doctor, 'Ajouter un médicament');
  await choose(doctor, 2, 'malakita', /^Malakita —/);
  await doctor.keyboard.type('2 comprimés');
  await doctor.getByRole('radio', { name: '6', exact: true }).last().check();
  for (const [index, unit] of ['gélules', 'comprimés'].entries()) {
    await field(doctor, 'Quantité').nth(index).fill('12');
    await field(doctor, 'Unité').nth(index).fill(unit);
  }
  await sign(doctor);
  await expect(checks(doctor)).toContainText('Allergie connue du patient : Pénicilline');
  await press(doctor, 'Signer quand même');
  await expect(doctor.getByText('Ordonnance signée. Le patient la retrouve avec son QR.')).toBeVisible();
  await press(doctor, 'Fermer');

  const phone = await anotherPhone(browser, sandbox);
  const patient = await phone.newPage();
  await enter(patient, 'patient');
  await open(patient, '/prescriptions');
  const prescription = patient.locator('[data-holds-rows]').filter({ hasText: 'Malakita' }).first();
  await expect(prescription).toContainText('Amoxilembe');
  await untilOpensOffline(patient);
  await phone.setOffline(true);
  await patient.reload();
  await unlock(patient);
  await button(prescription, 'Afficher le QR').click();
  const code = (await patient.getByRole('dialog').getByRole('code').textContent()) ?? '';
  await phone.setOffline(false);
  await expect(patient.getByText('Le QR reste présentable')).toBeHidden();

  const pharmacy = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(pharmacy, 'pharmacy');
  await openDesk(pharmacy);
  await scanWithScanner(pharmacy, code);
  await chooseLot(pharmacy, 0);
  await press(pharmacy, 'Délivrer');
  await expect(pharmacy.getByText('Délivrance enregistrée.')).toBeVisible();

  await press(patient, 'Continuer');
  await expect(prescription).toContainText('Achetée en partie (50 %)');
  await button(prescription, 'Trouver en pharmacie').click();
  const offer = patient.locator('[data-holds-rows]').filter({ hasText: 'Pharmacie Bomoyi' }).first();
  await offer.getByRole('button', { name: 'Commander' }).click();
  await patient.getByRole('radio', { name: 'Livraison' }).check();
  await field(patient, /^Adresse de livraison/).fill('12, avenue Colonel-Lukusa');
  await press(patient, 'Envoyer la commande');
  await expect(patient.getByText(/^Commande envoyée/)).toBeVisible();

  await press(pharmacy, 'Commandes');
  const order = pharmacy.getByRole('listitem').filter({ hasText: 'Nsimba Makiese Grâce' });
  await order.getByRole('button', { name: 'Accepter' }).click();
  await press(pharmacy, 'Continuer');
  await order.getByRole('button', { name: 'Partie en livraison' }).click();
  await expect(order.getByText('En livraison', { exact: true })).toBeVisible();
  await order.getByRole('button', { name: 'Remise au patient' }).click();
  await expect(order.getByText('Remise', { exact: true })).toBeVisible();

  await patient.goBack();
  await expect(prescription).toContainText('Traitement en cours');
  await prescription.getByRole('button', { name: /Malakita.*Traitement en cours/ }).click();
  const doses = patient.locator('[data-holds-rows]').filter({ hasText: /Malakita.*Pris/ });
  // An earlier one goes below it, once a later one was taken.
  const hour = await doses
    .last()
    .getByText(/^\d\d:\d\d$/)
    .textContent();
  const dose = doses.filter({ hasText: hour ?? '' });
  await button(dose, 'Pris').click();
  await button(patient.getByRole('dialog'), 'Pris').click();
  await expect(dose.getByText(/· Prise$/)).toBeVisible();
  await press(patient, 'Signaler un effet indésirable');
  await field(patient, 'Que ressentez-vous ?').fill('Vertiges depuis ce matin');
  await press(patient, 'Envoyer');
  await expect(patient.getByRole('dialog', { name: /effet indésirable/i })).toBeHidden();

  await open(doctor, '/pro/worklist');
  await doctor
    .getByRole('button', { name: /Effet indésirable déclaré/ })
    .first()
    .click();
  await expect(
    doctor.getByText('Nsimba Makiese Grâce : Vertiges depuis ce matin', { exact: true }),
  ).toBeVisible();
});
