import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { decide, newDevice, signedInDevice } from '../../sandbox/test_client';
import { openAccountElsewhere } from '../dossier/applicants';
import { choice, field, fill, photographBeside, press } from '../filling_in';
import {
  comeHomeAgain,
  enter,
  expect,
  loseAnswer,
  open,
  signIn,
  test,
  unlock,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

const months = new Intl.DateTimeFormat('fr', { month: 'long', timeZone: 'UTC' });

const refresh = (page: Page) => page.getByRole('button', { name: 'Actualiser' }).press('Enter');

async function enterDay(page: Page, day: string): Promise<void> {
  const date = new Date(day);
  await fill(page, { Jour: String(date.getUTCDate()), Année: String(date.getUTCFullYear()) });
  await choice(page, 'Mois').selectOption(months.format(date));
}

test('a mother registers a child, reads the record that an agent opens, and is back in her own', async ({
  page,
  sandbox,
}) => {
  await page.addInitScript(() => Object.assign(navigator, { canShare: () => false }));
  await enter(page, 'patient');
  await open(page, '/family');
  await press(page, 'Inscrire un enfant');
  await field(page, "Nom complet de l'enfant").fill('Ilunga Nsimba Esther');
  await enterDay(page, '2001-02-03');
  await photographBeside(page, 'Justificatif du lien');
  await page.getByRole('checkbox').check();
  await expect(page.getByText(/18 ans ou plus/)).toBeVisible();
  const send = page.getByRole('button', { name: 'Envoyer pour vérification' });
  await expect(send).toBeDisabled();
  await enterDay(page, '2024-02-03');

  // Registered once, although nobody hears of it and the phone starts again in between.
  await page.route('**/rpc/register_minor', loseAnswer, { times: 1 });
  await press(page, 'Envoyer pour vérification');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await untilWritten(page, 'Ilunga Nsimba Esther');
  await page.reload();
  await unlock(page);
  await expect(field(page, "Nom complet de l'enfant")).toHaveValue('Ilunga Nsimba Esther');
  await press(page, 'Envoyer pour vérification');
  const row = page.getByRole('button', { name: /^Ilunga Nsimba Esther/ });
  await expect(row).toHaveCount(1);
  await expect(row).toContainText('Parent · vérification en cours');
  await row.click();
  await expect(page.getByRole('status').getByText(/Son dossier s'ouvrira/)).toBeVisible();

  // No notification tells how the check has ended: the home page does, and a refusal leads to another proof.
  await decide(sandbox, 'refuse_guardian', 'Esther', { reason: 'Photo floue' });
  await open(page, '/');
  await press(page, /^Inscription refusée : Ilunga Nsimba Esther/);
  await expect(row).toContainText('Photo floue');
  await press(page, /^Envoyer un autre justificatif/);
  await expect(field(page, "Nom complet de l'enfant")).toHaveValue('Ilunga Nsimba Esther');
  // On a slow line nobody types into a form that the answer would then replace.
  let answer = () => {};
  const line = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/rpc/my_represented_patients', async (route) => {
    await line;
    await route.continue();
  });
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Chargement…')).toBeVisible();
  answer();
  await expect(field(page, "Nom complet de l'enfant")).toHaveValue('Ilunga Nsimba Esther');
  await photographBeside(page, 'Justificatif du lien');
  await page.getByRole('checkbox').check();
  // Nothing has told what she had chosen, and a growth chart needs it.
  await expect(send).toBeDisabled();
  await page.getByRole('radio', { name: 'Fille' }).check({ force: true });
  await press(page, 'Envoyer pour vérification');
  await expect(row).toHaveText([/refusé · Photo floue$/, /vérification en cours$/]);
  await expect(page.getByRole('button', { name: /^Envoyer un autre justificatif/ })).toBeHidden();

  await decide(sandbox, 'verify_guardian', 'Esther');
  await open(page, '/');
  await press(page, /^Inscription acceptée : Ilunga Nsimba Esther/);
  await press(page, /^Historique médical/);
  const strip = page.locator('header p').getByText('Ilunga Nsimba Esther');
  await expect(strip).toBeVisible();
  await expect(page.getByText('Votre dossier ne contient encore aucun élément.')).toBeVisible();
  await page.goBack();
  await press(page, /^Calendrier vaccinal/);
  const download = page.waitForEvent('download');
  await press(page, 'Fiche vaccinale PDF');
  expect((await download).suggestedFilename()).toMatch(/\.pdf$/);
  await page.goBack();
  await open(page, '/family');
  // Above stands what is due for her.
  await expect(row.last()).toContainText('lien vérifié');

  await open(page, '/records/timeline');
  await expect(page.getByText('Saisi par un soignant').first()).toBeVisible();
  await expect(strip).toBeHidden();
});

test('whoever loses the network right after her request hears of the answer all the same', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/family');
  await press(page, 'Inscrire un enfant');
  await field(page, "Nom complet de l'enfant").fill('Ilunga Nsimba Esther');
  await enterDay(page, '2024-02-03');
  await photographBeside(page, 'Justificatif du lien');
  await page.getByRole('checkbox').check();
  const list = '**/rpc/my_represented_patients';
  await page.route(list, (route) => route.abort());
  await press(page, 'Envoyer pour vérification');
  await expect(page.getByText(/^Demande envoyée/)).toBeVisible();
  await open(page, '/');
  await decide(sandbox, 'verify_guardian', 'Esther');
  await page.unroute(list);
  await comeHomeAgain(page);
  await expect(page.getByRole('button', { name: /^Inscription acceptée : Ilunga/ })).toBeVisible();
});

test('a mother asks a paediatrician to follow her child', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  await open(page, '/family');
  await page.getByRole('button', { name: /Daniella \d/ }).click();
  await press(page, 'Déclarer le pédiatre');
  const annie = page.getByRole('button', { name: /Lukusa Mwamba Annie/ });
  await expect(annie).toBeVisible();
  await expect(page.getByRole('button', { name: /Mukendi Ilunga Sarah/ })).toBeHidden();
  await page.getByRole('radio', { name: 'Tous les médecins' }).check();
  await expect(page.getByRole('button', { name: /Mukendi Ilunga Sarah/ })).toBeVisible();
  await annie.click();
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('En attente de réponse')).toBeVisible();
  await expect(page.getByText('Demande envoyée : le médecin vous répondra.')).toBeVisible();

  await decide(sandbox, 'accept_follow', 'Annie', { message: 'Apportez son carnet' });
  await refresh(page);
  await expect(page.getByText('En attente de réponse')).toBeHidden();
  await expect(page.getByText('Lukusa Mwamba Annie')).toBeVisible();
  await expect(page.getByText('Réponse : Apportez son carnet')).toBeVisible();
});

test('whoever turns 18 takes over the record that her parents had opened', async ({
  page,
  context,
  sandbox,
}) => {
  const mother = newDevice(sandbox);
  await mother.signIn('patient@tuvela.test');
  await decide(sandbox, 'move_clock', '', { days: '4100' });
  const children = await mother.call('my_represented_patients');
  const nathan = children?.find(({ full_name }) => full_name?.includes('Nathan'));

  await openAccountElsewhere(sandbox, 'nathan@tuvela.test', {
    account_kind: 'PATIENT',
    full_name: 'Ilunga Nsimba Nathan',
  });
  await signIn(page, 'nathan');
  await unlock(page);
  await press(page, "J'avais un dossier ouvert par mes parents");
  await field(page, 'Numéro de dossier').fill(nathan?.record_number ?? '');
  await enterDay(page, '2001-02-03');
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Aucun dossier ne correspond');
  await enterDay(page, nathan?.date_of_birth ?? '');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('Demande envoyée')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Votre demande pour reprendre ce dossier est en cours.')).toBeVisible();
  await fill(page, { Nom: 'Ilunga', Prénom: 'Nathan' });
  // The phone's clock stands where it did.
  await enterDay(page, '2001-02-03');
  await choice(page, 'Sexe à la naissance').selectOption('Masculin');
  await press(page, 'Suivant');
  await field(page, 'Adresse complète').fill('N° 3, avenue du Lac');
  await untilWritten(page, 'avenue du Lac');

  await decide(sandbox, 'verify_identity', 'nathan@tuvela.test');
  await decide(sandbox, 'accept_majority_claim', 'Nathan');
  await page.close();
  const later = await context.newPage();
  await open(later, '/records/timeline');
  await unlock(later);
  // What he had told for a record of his own is for him to add to this one.
  await expect(field(later, 'Adresse complète')).toHaveValue('N° 3, avenue du Lac');
  await fill(later, {
    'Numéro de téléphone': '0812345678',
    'Nom complet': 'Nsimba Grâce',
    'Téléphone de la personne à contacter': '0998877665',
  });
  await choice(later, 'Lien avec vous').selectOption('Mère');
  await press(later, 'Enregistrer');
  await expect(later.getByText(/^Vaccination · /).first()).toBeVisible();
  await open(later, '/records');
  await expect(later.getByText('Ilunga Nsimba Nathan').filter({ visible: true })).toBeVisible();
});

test('of a child who has come of age a mother reads nothing more, also where nobody has told her phone', async ({
  page,
}) => {
  await enter(page, 'patient');
  const ofNathan = page.getByRole('main').getByText('Ilunga Nsimba Nathan');
  const lists = { '/results': 'Hémoglobine glyquée', '/prescriptions': 'Amoxicilline' };
  for (const list of Object.keys(lists)) {
    await open(page, list);
    await expect(ofNathan.first()).toBeVisible();
  }
  await page.route('**/rpc/my_represented_patients', async (route) => {
    const response = await route.fetch();
    const family = await response.json();
    const json = family.map((child: object) => ({ ...child, majority_on: '2026-12-31' }));
    await route.fulfill({ response, json });
  });
  await page.reload();
  await unlock(page);
  for (const [list, own] of Object.entries(lists)) {
    await open(page, list);
    await expect(page.getByText(own).first()).toBeVisible();
    await expect(ofNathan).toHaveCount(0);
  }
});

test('a child’s allergy is read by her doctor, once, although the first answer was lost', async ({
  page,
  context,
  sandbox,
}) => {
  const nathan = seedId('patient Nathan');
  await enter(page, 'patient');
  await open(page, `/family/${nathan}`);
  // The directory doesn't hold everybody who cares for a child, such as a midwife.
  await page.route('**/rpc/directory_search', (route) => route.fulfill({ json: [] }), { times: 1 });
  await press(page, "Consulter le médecin de l'enfant");
  await expect(page.getByRole('heading', { name: 'Consultation immédiate' })).toBeVisible();
  await expect(page.getByRole('banner').getByText(/Nathan/)).toBeVisible();
  await page.goBack();
  // Where the table of allergies shows only some of them, the record's entries tell the others.
  const some = [{ substance: 'Iode', reaction: null }];
  await page.route('**/rest/v1/allergies*', (route) =>
    route.request().method() === 'GET' ? route.fulfill({ json: some }) : route.continue(),
  );
  await press(page, 'Ajouter');
  // Her own record has the same one.
  await fill(page, { 'Substance ou médicament': 'Pénicilline' });
  await page.route('**/rest/v1/allergies*', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  const allergies = page.getByRole('region', { name: 'Allergies' });
  await expect(allergies).toContainText('Pénicilline');
  const doctor = await signedInDevice(sandbox, 'doctor');
  const { data } = await doctor.rest.from('allergies').select('substance').eq('patient_id', nathan);
  expect(data).toEqual([{ substance: 'Pénicilline' }]);

  // A nurse in a village without a network asks her.
  await untilOpensOffline(page);
  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await expect(allergies).toContainText('Pénicilline');
});

test('back from a child’s history leads to the child, also when the page was loaded again', async ({
  page,
}) => {
  await enter(page, 'patient');
  await open(page, `/family/${seedId('patient Daniella')}`);
  await page.getByRole('button', { name: /^Historique médical/ }).click();
  await expect(page.getByRole('heading', { name: 'Mon dossier médical' })).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByText(/Daniella/).first()).toBeVisible();
  await press(page, 'Retour');
  await expect(page.getByRole('heading', { name: /Daniella/ })).toBeVisible();
  await expect(page).toHaveURL(/#\/family\//);
});

test('a doctor reads of which child a mother writes, also from a page that was loaded again', async ({
  page,
}) => {
  await enter(page, 'patient');
  await open(page, `/smart-health?patient=${seedId('patient Nathan')}&acting`);
  await expect(page.locator('main').getByText('Ilunga Nsimba Nathan')).toBeVisible();
  await press(page, "Consulter le médecin de l'enfant");
  await expect(page.getByText(/^Au sujet de Ilunga Nsimba Nathan/)).toBeVisible();
});

test('a mother’s own treatments stay hers, also when she comes from a child’s page', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, `/family/${seedId('patient Daniella')}`);
  await page.getByRole('button', { name: /^Traitements/ }).click();
  await press(page, 'Mes ordonnances');
  await press(page, /^Suivre la cure : Ciprofloxacine/);
  await press(page, 'OK');
  await press(page, 'Suivi de cure');
  await expect(page.getByRole('heading', { name: 'Mes traitements' })).toBeVisible();
  await expect(
    page
      .getByText(/^Ciprofloxacine/)
      .filter({ visible: true })
      .first(),
  ).toBeVisible();
});

test('a child who has died asks nothing of the mother any more, and keeps the name where it stands', async ({
  page,
  sandbox,
}) => {
  const name = 'Ilunga Nsimba Nathan';
  const reading = { type: 'BODY_TEMPERATURE', value: 41.2, unit: '°C', quality: 'UNKNOWN' } as const;
  await (await signedInDevice(sandbox, 'christian')).call('record_measurements', {
    p_patient: seedId('patient Nathan'),
    p_items: [{ ...reading, client_id: crypto.randomUUID(), measured_at: new Date().toISOString() }],
  });
  await decide(sandbox, 'note_death', name, { name });
  await enter(page, 'patient');
  await expect(page.getByRole('button', { name: /^À prendre maintenant/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Mesure préoccupante/ })).toHaveCount(0);
  await open(page, '/family');
  await expect(page.getByRole('button', { name: /^Ilunga Nsimba Daniella.*lien vérifié/ })).toBeVisible();
  // Nothing is due for him any more.
  await expect(page.getByText(name)).toHaveCount(1);
  await expect(page.getByRole('button', { name })).toContainText('terminé');
  await open(page, '/appointments');
  await expect(page.getByText(`Pour ${name}`).first()).toBeVisible();
});
