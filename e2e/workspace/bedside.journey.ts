import type { Browser, Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { monitoredPatientId } from '../../sandbox/measurements/monitored_patient';
import type { Sandbox } from '../../sandbox/server';
import { button, field, fill, part, press } from '../filling_in';
import {
  anotherPhone,
  confirmSignOut,
  coverPage,
  enter,
  expect,
  loseAnswer,
  open,
  test,
  unlock,
  untilWritten,
} from '../tuvela';

const patient = seedId('patient PATIENT');

/** Opens the bed of the seeded patient. */
async function goToBed(page: Page): Promise<void> {
  await open(page, `/pro/patients/${patient}?label=Nsimba`);
  await press(page, 'Soins et transmissions');
}

async function colleagueAtBed(browser: Browser, sandbox: Sandbox): Promise<Page> {
  const page = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, 'clarisse');
  await goToBed(page);
  return page;
}

const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();
const save = (page: Page) => press(page, 'Enregistrer les constantes');
const temperature = (page: Page) => field(page, 'Température');

/** The doses of a medicine that can be recorded, the earliest first. */
const recordButtons = (page: Page) => button(page, 'Noter');

test('two nurses at one bed give each dose once', async ({ page, browser, sandbox }) => {
  test.slow();
  await enter(page, 'nurse');
  await goToBed(page);
  const colleague = await colleagueAtBed(browser, sandbox);
  await expect(recordButtons(page)).toHaveCount(5);
  await expect(recordButtons(colleague)).toHaveCount(5);

  // Both are about to give the one that was missed.
  await recordButtons(colleague).first().click();
  await says(colleague, 'Pénicilline (Urticaire)');
  await recordButtons(page).first().click();
  await says(page, 'Pénicilline (Urticaire)');
  await page.route('**/rpc/administer_dose', loseAnswer, { times: 1 });
  // She gave it in time, and notes it at the end of her round.
  await press(page, /^Donné\s: maintenant/);
  await press(page, 'OK');
  await press(page, 'Administré');
  await says(page, 'Cette prise est déjà enregistrée.');
  await expect(recordButtons(page)).toHaveCount(4);
  await expect(page.getByText(/^Prise en retard/)).toHaveCount(1);
  // She learns of it when she looks at her phone again, and not only once she has given it as well.
  await coverPage(colleague, false);
  await says(colleague, '⚠ Prise déjà notée');
  await press(colleague, 'Administré');
  await says(colleague, 'Cette prise est déjà enregistrée.');
  await expect(recordButtons(colleague)).toHaveCount(4);
  await expect(colleague.getByRole('tabpanel').getByText('Amlodipine 5 mg')).toBeVisible();

  // Her medicine resembles an allergy.
  await says(colleague, 'Allergie notée : Pénicilline');
  await recordButtons(colleague).first().click();
  await says(colleague, 'ATTENTION : le nom du médicament ressemble à une allergie notée.');
  await press(colleague, 'Non administré');
  const reason = colleague.getByRole('dialog').getByRole('textbox');
  await reason.fill('x');
  await expect(colleague.getByRole('button', { name: 'OK' })).toBeDisabled();
  await reason.fill('Allergie connue');
  await press(colleague, 'OK');
  await says(colleague, 'Allergie connue');
  await expect(recordButtons(colleague)).toHaveCount(3);
});

test('vital signs leave their fields once they are on the phone, and arrive once', async ({ page }) => {
  await enter(page, 'nurse');
  await goToBed(page);
  await tab(page, 'Constantes');
  await save(page);
  await says(page, 'Saisissez au moins une valeur.');
  await expect(temperature(page)).toHaveAttribute('inputmode', 'decimal');
  await temperature(page).fill('38,5');
  await temperature(page).press('Enter');
  await page.keyboard.type('12');
  await page.keyboard.press('Enter');
  await page.keyboard.type('8');
  await fill(page, { Pouls: '7é' });
  await tab(page, 'Transmissions');
  await tab(page, 'Constantes');

  await press(page, 'Retour');
  await press(page, 'Rester');

  // A phone call takes the page, and what she had typed is still there.
  await untilWritten(page, '38,5');
  await page.reload();
  await unlock(page);
  await press(page, 'Soins et transmissions');
  await tab(page, 'Constantes');
  await expect(temperature(page)).toHaveValue('38,5');

  // What was refused comes back into its field.
  await save(page);
  await expect(temperature(page)).toHaveValue('');
  await expect(field(page, 'Tension systolique')).toHaveValue('12');
  await says(page, 'Non enregistré : Tension systolique, Pouls');
  await fill(page, { 'Tension systolique': '121', diastolique: '79', Pouls: '72' });
  await page.route('**/rpc/record_measurements', loseAnswer, { times: 1 });
  await save(page);
  await says(page, /Constantes gardées sur ce téléphone/);
  await expect(field(page, 'Pouls')).toHaveValue('');

  // Each was recorded once.
  await tab(page, 'Transmissions');
  await press(page, 'Préremplir avec le dossier');
  const found = field(page, 'Constantes récentes');
  await expect(found).toHaveValue(/121\/79\smmHg/);
  expect((await found.inputValue()).match(/38,5/g)).toHaveLength(1);
});

test('a dangerous value is said at the bed and reaches the doctor, and a meter keeps its unit', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'nurse');
  await goToBed(page);
  await tab(page, 'Constantes');
  const [saturation, glucose] = [field(page, 'Saturation en oxygène'), field(page, 'Glycémie (si indiquée)')];
  await saturation.fill('82');
  await glucose.fill('110');
  await save(page);
  const concern = page.getByRole('alert');
  await expect(concern).toContainText("Valeur dangereuse : prévenez l'équipe de soins maintenant.");
  await expect(concern).toContainText('Non enregistré : Glycémie');
  await expect(saturation).toHaveValue('');
  await expect(glucose).toHaveValue('110');
  await press(page, 'mmol/L');
  await save(page);
  await says(page, 'Glycémie 110 mg/dL');

  await open(page, `/pro/patients/${monitoredPatientId}`);
  await press(page, 'Soins et transmissions');
  await tab(page, 'Constantes');
  await expect(page.getByRole('button', { name: 'mg/dL' })).toBeVisible();

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${patient}`);
  await says(doctor, 'Critique — Saturation en oxygène');
  await expect(part(doctor, 'Alertes').getByText('82 %')).toBeVisible();
});

test('each round without a network waits at its bed, outlives a sign-out, and is answered there', async ({
  page,
  context,
}) => {
  await enter(page, 'nurse');
  await open(page, '/profile');
  await expect(button(page, 'Se déconnecter')).toBeVisible();
  await open(page, '/pro/patients');
  const unsent = page.getByRole('button', { name: /^Nsimba.*Constantes pas encore envoyées/ });
  const takeOffline = async (...values: string[]) => {
    await press(page, /^Nsimba/);
    await press(page, 'Soins et transmissions');
    await tab(page, 'Constantes');
    await context.setOffline(true);
    for (const value of values) {
      await temperature(page).fill(value);
      await save(page);
      await expect(temperature(page)).toHaveValue('');
      // Nobody goes back before the saving has ended.
      await expect(button(page, 'Enregistrer les constantes')).not.toHaveAttribute('aria-busy', 'true');
    }
  };
  await takeOffline('37,9');
  await press(page, 'Retour');
  await press(page, 'Retour');
  await expect(unsent).toBeVisible();
  await context.setOffline(false);
  await expect(unsent).toBeHidden();

  await takeOffline('38,5', '41');
  await expect(page.getByRole('alert')).toContainText('prévenez vous-même');
  await says(page, /Température 38.5\s°C/);
  await press(page, 'Retour');
  await press(page, 'Retour');
  await expect(unsent).toBeVisible();
  await open(page, '/');
  await expect(page.getByRole('button', { name: /^Pas encore envoyé : 2 constantes/ })).toContainText(
    "Nsimba Makiese Grâce. Valeur dangereuse : prévenez vous-même l'équipe de soins.",
  );

  await open(page, '/profile');
  await press(page, 'Se déconnecter');
  await says(page, /Elles restent sur ce téléphone/);
  await confirmSignOut(page);
  await page.getByRole('button', { name: 'Commencer' }).waitFor();
  await context.setOffline(false);
  await enter(page, 'nurse');
  // What has arrived meanwhile is told where it was measured.
  await press(page, /^Mesure préoccupante : Nsimba/);
  await says(page, /Température 41\s°C/);
  await says(page, "Valeur dangereuse : prévenez l'équipe de soins maintenant.");
  await press(page, "J'ai compris");
  await expect(page.getByText(/pas encore transmis/)).toBeHidden();
});

test('a hand-over is written, validated once and read by who takes over', async ({
  page,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'nurse');
  await goToBed(page);
  await tab(page, 'Transmissions');
  await says(page, 'Aucune.');
  const observed = field(page, 'État observé du patient');
  const todo = field(page, 'Tâches restant à faire');
  await todo.fill('Appeler la famille');
  await press(page, 'Préremplir avec le dossier');
  await press(page, 'Garder mon texte');
  await expect(todo).toHaveValue('Appeler la famille');
  await press(page, 'Préremplir avec le dossier');
  await press(page, 'Remplacer');
  await expect(todo).toHaveValue(/Benzylpénicilline/);
  await expect(observed).toBeFocused();
  await observed.fill('Calme, a bien mangé');
  await press(page, 'Brouillon');
  await says(page, 'Brouillon enregistré.');
  // At the next bed nothing of it stands.
  await open(page, `/pro/patients/${monitoredPatientId}`);
  await press(page, 'Soins et transmissions');
  await tab(page, 'Transmissions');
  await expect(observed).toHaveValue('');
  await goToBed(page);
  await tab(page, 'Transmissions');
  // Later in the shift she goes on with it.
  await press(page, 'Retour');
  await press(page, 'Soins et transmissions');
  await tab(page, 'Transmissions');
  await expect(observed).toHaveValue('Calme, a bien mangé');
  await observed.fill('Calme, a bien mangé et dormi');
  await press(page, 'Brouillon');
  await says(page, 'Brouillon enregistré.');
  await expect(page.getByText(/^Ngalula Mbuyi Béatrice •/)).toHaveCount(1);

  const validate = () => page.getByRole('dialog').getByRole('button', { name: 'Valider' }).click();
  await press(page, 'Valider');
  await page.route('**/rpc/save_handoff', loseAnswer, { times: 1 });
  await validate();
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await validate();
  await says(page, 'Transmission validée.');
  await expect(observed).toHaveValue('');
  // Pressed once more, it hands over nothing in place of that.
  await press(page, 'Valider');
  await says(page, 'Remplissez au moins une rubrique.');

  const colleague = await colleagueAtBed(browser, sandbox);
  await tab(colleague, 'Transmissions');
  await says(colleague, 'Calme, a bien mangé et dormi');
  await expect(colleague.getByText(/^Ngalula Mbuyi Béatrice •/)).toHaveCount(1);

  // A list that can't be read is no empty one.
  await colleague.route('**/rpc/patient_handoffs', (route) => route.abort());
  await colleague.reload();
  await unlock(colleague);
  await press(colleague, 'Soins et transmissions');
  await tab(colleague, 'Transmissions');
  await expect(colleague.getByRole('button', { name: 'Réessayer' })).toBeVisible();
  await expect(colleague.getByText('Aucune.')).toBeHidden();
});
