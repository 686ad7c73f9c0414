import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { choice, field, fill, press } from '../filling_in';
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

const mother = 'Nsimba Makiese Grâce';

const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

async function openPregnancies(page: Page): Promise<void> {
  await open(page, `/pro/patients/${seedId('patient PATIENT')}`);
  await press(page, 'Grossesse');
}

/** Writes a calendar day into its three fields. */
async function fillDay(page: Page, name: string, day: Date): Promise<void> {
  const group = page.getByRole('group', { name });
  await field(group, 'Jour').fill(String(day.getUTCDate()));
  await group.getByRole('combobox').selectOption({ index: day.getUTCMonth() + 1 });
  await field(group, 'Année').fill(String(day.getUTCFullYear()));
}

/** In Kinshasa, an hour ahead. */
const daysAgo = (days: number) => new Date(Date.now() + 3_600_000 - days * 86_400_000);

test('a pregnancy is followed from its first visit to twins, also while the network is gone', async ({
  page,
  context,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'nurse');
  await openPregnancies(page);
  await press(page, 'Ouvrir un dossier de grossesse');
  await fillDay(page, 'Dernières règles', daysAgo(255));
  await fill(page, { Gestité: '3', Parité: 'deux' });
  await press(page, 'Ouvrir');
  await says(page, 'Écrivez un nombre entier.');
  await field(page, 'Parité').fill('2');
  await press(page, 'Ouvrir');
  await says(page, '36 SA + 3 j');
  await says(page, 'Aucune consultation prénatale');
  await expect(page.getByRole('button', { name: 'Ouvrir un dossier de grossesse' })).toBeHidden();

  // A phone call takes the page; what was typed is there again.
  await press(page, 'Consultation prénatale');
  await fill(page, { Poids: '72,5', 'TA systolique': '118' });
  await untilWritten(page, '72,5', '118');
  await page.reload();
  await unlock(page);
  await press(page, 'Grossesse');
  await press(page, 'Consultation prénatale');
  await expect(field(page, 'Poids')).toHaveValue('72,5');
  await fill(page, { 'TA systolique': '176' });
  await says(page, /^Tension dangereuse\s: prévenez un médecin maintenant/);
  await fill(page, { 'TA systolique': '118' });
  await page
    .getByRole('group', { name: 'Mouvements fœtaux perçus' })
    .getByRole('radio', { name: 'Non' })
    .check();
  await says(page, /prévenez un médecin maintenant/);
  await fill(page, { 'Protéinurie (bandelette)': '+++', Traitements: 'Méthyldopa' });
  await press(page, 'Enregistrer');
  // Whoever sees her next has to know all of it.
  await says(
    page,
    /^TA 118\/— • 72,5 kg • Mouvements fœtaux perçus\s: non\nProtéinurie.*\+\+\+\nTraitements\s: Méthyldopa$/,
  );
  await says(page, 'Aucun mouvement du fœtus perçu');
  await expect(page.getByText('Aucune consultation prénatale')).toBeHidden();

  await press(page, 'Surveillance du travail');
  await fill(page, { 'Pouls (bpm)': '88' });
  await choice(page, 'Observation').selectOption('Col / dilatation');
  await fill(page, { 'Dilatation (cm)': '6', Note: 'Travail actif' });
  await context.setOffline(true);
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await page.goBack();
  await press(page, 'Quitter');
  await says(page, 'Pas encore enregistré. Touchez pour continuer.');
  // Labour goes on, and so does she.
  await press(page, 'Surveillance du travail');
  await expect(field(page, 'Note')).toHaveValue('');
  await press(page, 'Annuler');
  await press(page, 'Retour');
  await context.setOffline(false);
  await open(page, '/pro/patients');
  await expect(
    page.getByRole('button', { name: new RegExp(`^${mother}.*Notes non enregistrées`) }),
  ).toBeVisible();
  await open(page, '/');
  await press(page, new RegExp(`^Notes non enregistrées.*${mother}`));
  await press(page, /^Surveillance du travail • .*Pas encore enregistré/);
  await press(page, 'Enregistrer');
  await says(page, / • CERVIX • dilation_cm 6 • Observé à \d\d:\d\d\. Travail actif/);
  await says(page, / • MATERNAL_VITALS • heart_rate 88 • Observé à \d\d:\d\d/);
  await expect(page.getByText('Pas encore enregistré')).toBeHidden();

  await press(page, 'Accouchement');
  for (let more = 0; more < 3; more++) await press(page, 'Autre nouveau-né');
  await press(page, 'Retirer le nouveau-né 4');
  const [first, second, third] = [1, 2, 3].map((number) =>
    page.getByRole('region', { name: `Nouveau-né ${number}` }),
  );
  if (!first || !second || !third) throw new Error('There are three');
  for (const child of [first, second]) await child.getByRole('radio', { name: 'Vivant' }).check();
  await third.getByRole('radio', { name: 'Mort-né' }).check();
  await third.getByRole('radio', { name: 'Fille' }).check();
  await first.getByRole('radio', { name: 'Fille' }).check();
  await fill(first, { 'Poids de naissance': '2310', 'Apgar 1 min': '7', 'Apgar 5 min': '9' });
  await second.getByRole('radio', { name: 'Garçon' }).check();
  await fill(second, { 'Poids de naissance': '2180' });
  await page.route('**/rpc/record_delivery', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  await says(page, 'Accouchement enregistré');
  const newborns = page.getByRole('button', { name: /^Nouveau-né \d de/ });
  await expect(newborns).toHaveCount(2);
  await expect(newborns.first()).toContainText('FEMALE • 2310 g • Apgar 7/9');
  await says(page, /Nouveau-né 3\s: Mort-né, Fille/);

  /** Opens both from where they are listed, and reads the weight that stands on the page of each. */
  const openBoth = async (where: Page) => {
    for (const [number, weight] of [
      [1, '2310 g'],
      [2, '2180 g'],
    ] as const) {
      const name = `Nouveau-né ${number} de ${mother}`;
      // At home what is due for them stands above the list.
      await where
        .getByRole('button', { name: new RegExp(`^${name}`) })
        .last()
        .click();
      await expect(where.getByRole('heading', { name }).first()).toBeVisible();
      await says(where, new RegExp(weight.replace(' ', '\\s')));
      await press(where, 'Retour');
    }
  };
  await openBoth(page);

  // Of two children she says which one she has weighed, and an empty visit is none.
  await press(page, 'Consultation postnatale');
  await expect(page.getByRole('button', { name: 'Enregistrer' })).toBeDisabled();
  await fill(page, { 'Poids (g)': '2150', 'Observations du nouveau-né': 'Tète bien' });
  await press(page, 'Enregistrer');
  await says(page, 'Ce champ est obligatoire.');
  await choice(page, 'Nouveau-né').selectOption(`Nouveau-né 2 de ${mother}`);
  const visit = page.waitForRequest('**/rpc/add_postnatal_visit');
  await press(page, 'Enregistrer');
  expect((await visit).postDataJSON().p).toMatchObject({ newborn_patient_id: expect.any(String) });
  await says(page, new RegExp(`Tète bien\nEnfant\\s: Nouveau-né 2 de ${mother}\nMesures\\s: poids 2150\\sg`));
  await press(page, 'Consultation postnatale');
  await fill(page, { 'Temp. (°C)': '38,6', 'Observations du nouveau-né': 'Jumeau 1 décédé à 6 h' });
  await says(page, /^Pour un décès, écrivez aussi au support Tuvela/);
  await expect(page.getByText(/prévenez un médecin maintenant/)).toBeHidden();
  await fill(page, { 'Observations du nouveau-né': '', 'Temp. bébé (°C)': '34' });
  await says(page, /^Nouveau-né en danger/);
  await fill(page, { 'Temp. bébé (°C)': '' });
  await press(page, 'Enregistrer');
  await says(page, /Mesures\s: température 38,6\s°C/);

  await open(page, '/pro/patients');
  await openBoth(page);
  const home = await (await anotherPhone(browser, sandbox)).newPage();
  const known = home.waitForResponse('**/rpc/pregnancy_overview');
  await enter(home, 'patient');
  await open(home, '/family');
  await openBoth(home);
  // She reads what was written about her, and nobody asks for her last period.
  await open(home, '/maternity');
  await says(home, 'Noté par votre sage-femme ou votre médecin');
  await says(home, /^Tension 118\/—.*\n.*\n.*\nTraitements\s: Méthyldopa$/);
  await expect(home.getByText('Premier jour des dernières règles')).toBeHidden();
  await open(home, '/family');
  // Nobody registers them a second time.
  await press(home, 'Inscrire un enfant');
  await press(home, /^Nouveau-né 2 .* A déjà un dossier/);
  await press(home, /^Le nom de l'enfant manque encore/);
  await says(home, 'Écrire au support Tuvela');

  // Her phone knows that she has given birth, and what others bear is dangerous for her.
  await open(home, '/measurements/add?type=BLOOD_PRESSURE');
  await known;
  await field(home, 'Systolique (chiffre du haut)').waitFor();
  await home.context().setOffline(true);
  await fill(home, { 'Systolique (chiffre du haut)': '168', 'Diastolique (chiffre du bas)': '104' });
  await press(home, 'Enregistrer');
  await says(home, /^Mesures préoccupantes/);
});

test('a labour is written down on a phone that was started without a network', async ({ page, context }) => {
  test.slow();
  await enter(page, 'midwife');
  await open(page, `/pro/patients/${seedId('patient Astrid')}`);
  await says(page, 'Enceinte • 31 SA');
  await press(page, 'Grossesse');
  await says(page, 'Grossesse en cours');
  await untilOpensOffline(page);
  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await press(page, 'Grossesse');
  await expect(page.getByRole('heading', { name: 'Grossesse • Kapinga Mbombo Astrid' })).toBeVisible();
  await says(page, 'Hors ligne');
  await press(page, 'Surveillance du travail');
  await fill(page, { 'TA sys (mmHg)': '124', 'TA dia (mmHg)': '82' });
  await expect(page.getByText(/^Tension dangereuse/)).toBeHidden();
  await fill(page, { 'TA sys (mmHg)': '164', 'TA dia (mmHg)': '111' });
  await says(page, /^Tension dangereuse\s: prévenez un médecin maintenant/);
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Annuler');
  await press(page, 'Garder');
  await context.setOffline(false);
  await press(page, /^Surveillance du travail • .*Pas encore enregistré/);
  await press(page, 'Enregistrer');
  await says(page, /^Tension trop haute : 164\/111\smmHg$/);
  await says(page, /bp_systolic 164, bp_diastolic 111 • Observé à \d\d:\d\d/);
  // What is read again after each may hang; the next one goes out all the same.
  await page.route('**/rpc/pregnancy_overview', () => {});
  for (const pulse of ['88', '92']) {
    await press(page, 'Surveillance du travail');
    await fill(page, { 'Pouls (bpm)': pulse });
    await press(page, 'Enregistrer');
    await expect(page.getByRole('dialog')).toBeHidden();
  }
  // What was begun an hour ago isn't how she is now, and waits in a line of its own.
  await press(page, 'Surveillance du travail');
  await fill(page, { 'Pouls (bpm)': '60' });
  await press(page, 'Annuler');
  await press(page, 'Garder');
  await page.clock.setSystemTime(Date.now() + 3_600_000);
  await press(page, 'Surveillance du travail');
  await expect(field(page, 'Pouls (bpm)')).toHaveValue('');
});
