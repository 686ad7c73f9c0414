import { expect, type Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { field, fill, photographBeside, press } from '../filling_in';
import { coverPage, enter, goOnLater, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

/** The camera, a call or an empty battery may take the page away. */
async function loseThePage(page: Page, ...typed: string[]): Promise<void> {
  await untilWritten(page, ...typed);
  await page.reload();
  await unlock(page);
}

const oneDay = 86_400_000;

test('an identity document that was begun is still there after the page was lost', async ({ page }) => {
  await enter(page, 'nurse');
  await open(page, '/identity/submit');
  await photographBeside(page, 'Photo du recto');
  await field(page, 'Numéro de la pièce').fill('OP12345');
  await loseThePage(page, 'OP12345');
  await expect(field(page, 'Numéro de la pièce')).toHaveValue('OP12345');
  await expect(page.getByRole('img', { name: 'Photo ajoutée' })).toBeVisible();

  // A busy phone takes its time to write, also that nothing is left to be sent.
  await page.evaluate(() => {
    const encrypt = crypto.subtle.encrypt.bind(crypto.subtle);
    crypto.subtle.encrypt = (...sealed) =>
      new Promise((resolve) => setTimeout(resolve, 1_000)).then(() => encrypt(...sealed));
  });
  await press(page, 'Envoyer');
  await expect(page.getByText('Pièce envoyée.', { exact: false })).toBeVisible();
  await loseThePage(page);
  await page.getByRole('navigation').waitFor();
  await open(page, '/identity/submit');
  await expect(field(page, 'Numéro de la pièce')).toHaveValue('');
});

test('changed details come back too, and are saved', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/personal-info');
  await field(page, 'Adresse complète').fill('7, avenue Kasa-Vubu');
  await loseThePage(page, '7, avenue Kasa-Vubu');
  await expect(field(page, 'Adresse complète')).toHaveValue('7, avenue Kasa-Vubu');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Modifications enregistrées')).toBeVisible();
  await open(page, '/records');
  await expect(page.getByText(/7, avenue Kasa-Vubu/)).toBeVisible();
});

test('two tabs take nothing from each other', async ({ page, context }) => {
  await open(page, '/sign-up/form?kind=PATIENT');
  await field(page, 'Nom').fill('Mbuyi');
  await untilWritten(page, 'Mbuyi');
  const other = await context.newPage();
  await open(other, '/sign-up/form?kind=NURSE');
  await field(other, 'Nom').fill('Furaha');
  await untilWritten(other, 'Furaha');
  await page.reload();
  await expect(field(page, 'Nom')).toHaveValue('MBUYI');
  await other.reload();
  await expect(field(other, 'Nom')).toHaveValue('FURAHA');

  await enter(page, 'patient');
  await open(page, '/personal-info');
  await expect(field(page, 'Adresse complète')).not.toHaveValue('');
  // A reload would be given up for whatever the page is still going back to.
  await other.goto('about:blank');
  await open(other, '/personal-info');
  await unlock(other);
  await field(other, 'Adresse complète').fill('7, avenue Kasa-Vubu');
  await untilWritten(other, '7, avenue Kasa-Vubu');
  await field(page, 'Numéro de téléphone').fill('0998877665');
  await loseThePage(page, '998877665');
  await expect(field(page, 'Numéro de téléphone')).toHaveValue('998877665');
  await expect(field(page, 'Adresse complète')).toHaveValue('7, avenue Kasa-Vubu');
});

async function declareDose(page: Page): Promise<void> {
  await open(page, `/family/${seedId('patient Daniella')}`);
  await page.getByRole('button', { name: 'Calendrier vaccinal' }).click();
  await page.getByRole('button', { name: 'Déclarer (carnet de vaccination)' }).first().click();
}

test('a dialog about the same patient has her text again, until it is given up', async ({ page }) => {
  await enter(page, 'patient');
  await declareDose(page);
  await field(page, 'Année').fill('20');
  await field(page, 'Centre de vaccination').fill('Maternité Elikya');
  await loseThePage(page, 'Maternité Elikya');
  await declareDose(page);
  // A date that was only begun is sent neither as it is nor as none.
  await expect(field(page, 'Année')).toHaveValue('20');
  await press(page, 'Enregistrer');
  await expect(page.getByText("Écrivez l'année en quatre chiffres.")).toBeVisible();
  await expect(field(page, 'Centre de vaccination')).toHaveValue('Maternité Elikya');
  await press(page, 'Fermer');
  await press(page, 'Quitter');
  await page.getByRole('button', { name: 'Déclarer (carnet de vaccination)' }).first().click();
  await expect(field(page, 'Centre de vaccination')).toHaveValue('');
});

test('yesterday’s temperature is offered with its day, and never filed as measured now', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=BODY_TEMPERATURE');
  const value = field(page, 'Valeur');
  await value.fill('40,2');
  await loseThePage(page, '40,2');
  await expect(value).toHaveValue('40,2');
  const typedAt = Date.now();

  await goOnLater(page, 10 * 3_600_000);
  await expect(value).toHaveValue('');
  await value.fill('37,1');
  await page.getByRole('button', { name: /^Écrit : / }).click();
  await expect(value).toHaveValue('40,2');
  await expect(page.getByText(/^Écrit.: .* Pas encore enregistré\.$/)).toBeVisible();
  const request = page.waitForRequest(/record_measurements/);
  await press(page, 'Enregistrer');
  const [item] = (await request).postDataJSON().p_items;
  expect(Math.abs(Date.parse(item.measured_at) - typedAt)).toBeLessThan(60_000);
  // What had been written in its place is offered in turn, until somebody erases it.
  await page.getByRole('button', { name: /^Effacer, Écrit : / }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Effacer' }).click();
  await expect(page.getByRole('button', { name: /^Écrit : / })).toHaveCount(0);
});

test('a temperature in a phone that was locked over night says when it was typed', async ({ page }) => {
  await page.clock.install();
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=BODY_TEMPERATURE');
  await field(page, 'Valeur').fill('38,2');
  await coverPage(page, true);
  await page.clock.fastForward('10:00:00');
  await coverPage(page, false);
  await unlock(page);
  await expect(field(page, 'Valeur')).toHaveValue('38,2');
  await expect(page.getByText(/^Écrit.: .* Pas encore enregistré\.$/)).toBeVisible();
});

const ofNow: [who: string, at: string, opens: string, label: string, typed: string, anew: string][] = [
  ['patient', '/measurements/temperature', '', 'Lecture du thermomètre', '39,4', ''],
  ['patient', '/measurements/sleep', '', 'Coucher', '21:05', '22:30'],
  ['patient', '/photos', 'Nouvelle photo médicale', 'Description', 'Depuis hier', ''],
  ['florence', '/tasks', 'Nouvelle tâche', 'Titre', 'Injecter la morphine', ''],
  ['sarah', `/pro/patients/${seedId('patient PATIENT')}/prescribe`, '', 'Posologie', '1 gélule', ''],
];
for (const [who, at, opens, label, typed, anew] of ofNow) {
  test(`what was typed yesterday at ${at} is offered there, and never passes for new`, async ({ page }) => {
    const answer = page.getByLabel(label);
    const openForm = async () => {
      if (opens) await press(page, opens);
    };
    await enter(page, who);
    await open(page, at);
    await openForm();
    await answer.fill(typed);
    await untilWritten(page, typed);
    const typedAt = Date.now();
    await goOnLater(page, oneDay);
    await openForm();
    await expect(answer).toHaveValue(anew);
    await page.getByRole('button', { name: /^Écrit : / }).click();
    await expect(answer).toHaveValue(typed);
    if (!at.startsWith('/measurements')) return;
    const request = page.waitForRequest(/record_(measurements|health_session)/);
    await press(page, /^Enregistrer/);
    const { p_items, p_session } = (await request).postDataJSON();
    expect(Date.parse(p_items?.[0].measured_at ?? p_session.ended_at)).toBeLessThan(typedAt + 60_000);
  });
}

test('a dose that was written down before midnight keeps its day, and says when that was', async ({
  page,
}) => {
  await enter(page, 'patient');
  await declareDose(page);
  const day = await field(page, 'Jour').inputValue();
  await field(page, 'Centre de vaccination').fill('Maternité Elikya');
  await untilWritten(page, 'Maternité Elikya');
  await goOnLater(page, oneDay);
  await declareDose(page);
  await expect(field(page, 'Centre de vaccination')).toHaveValue('Maternité Elikya');
  await expect(page.getByText(/^Écrit.: .* Pas encore enregistré\.$/)).toBeVisible();
  await expect(field(page, 'Jour')).toHaveValue(day);
});

test('after a lost answer the next plan can be published on the same phone', async ({ page }) => {
  await enter(page, 'insurance');
  const publish = async (name: string) => {
    await open(page, '/insurer');
    await press(page, 'Nouvelle offre');
    await fill(page, { "Nom de l'offre": name, 'Prime (USD)': '19,99' });
    await page.getByRole('checkbox', { name: 'Laboratoire' }).check();
    await press(page, "Publier l'offre");
  };
  await page.route('**/rpc/publish_insurance_offer', loseAnswer, { times: 1 });
  await publish('Formule marché');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await loseThePage(page);
  await publish('Formule famille');
  await press(page, 'Enregistrer en plus');
  for (const name of ['Formule marché', 'Formule famille'])
    await expect(page.getByText(name, { exact: true }).filter({ visible: true })).toHaveCount(1);
});

test('after a lost answer the next colleague can be declared on the same phone', async ({ page }) => {
  await enter(page, 'hospital');
  const declare = async (name: string) => {
    await open(page, '/facility?tab=staff');
    await press(page, 'Déclarer');
    await fill(page, { Nom: name, Prénom: 'Odile' });
    await press(page, 'Enregistrer');
  };
  await page.route('**/rpc/save_staff_declaration', loseAnswer, { times: 1 });
  await declare('BALANDA');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await declare('MUTEBA');
  await press(page, 'Enregistrer en plus');
  await expect(page.getByRole('heading', { name: 'MUTEBA Odile' })).toBeVisible();
  await open(page, '/facility?tab=staff');
  for (const name of ['BALANDA Odile', 'MUTEBA Odile'])
    await expect(page.getByText(name).filter({ visible: true })).toHaveCount(1);
});

const desk = `/pro/pharmacy/${seedId('organisation PHARMACY')}`;
const dialogs: [who: string, at: string, presses: (string | RegExp)[], name: string | RegExp][] = [
  ['patient', '/photos', ['Nouvelle photo médicale'], /^Description/],
  ['hospital', '/application', ['Déclarer un membre du personnel'], 'Service'],
  [
    'pharmacy',
    desk,
    ['Shop', 'Modifier : Amoxilembe', 'Modifier prix, quantité, disponibilité'],
    /^Emplacement/,
  ],
];
for (const [who, location, presses, name] of dialogs) {
  test(`what a ${who} account had typed in a dialog at ${location} comes back`, async ({ page }) => {
    const openDialog = async () => {
      await open(page, location);
      for (const button of presses) await press(page, button);
    };
    await enter(page, who);
    await openDialog();
    await field(page, name).fill('Près de la fenêtre');
    await loseThePage(page, 'Près de la fenêtre');
    await openDialog();
    await expect(field(page, name)).toHaveValue('Près de la fenêtre');
  });
}
