import type { Page, Route } from '@playwright/test';
import { totpCode } from '../../sandbox/engine/auth/totp';
import { monitoredPatientId } from '../../sandbox/measurements/monitored_patient';
import { signedInDevice } from '../../sandbox/test_client';
import { fill, part, press } from '../filling_in';
import { anotherPhone, coverPage, enter, expect, loseAnswer, open, test } from '../tuvela';

const joseph = `/pro/patients/${monitoredPatientId}`;
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

test('a doctor opens a patient from her space, sees the alert first and refers him to a specialist', async ({
  page,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'doctor');
  await open(page, '/pro');
  await expect(button(page, /^Mes patients/)).toBeDisabled();
  await press(page, /^Second facteur requis/);
  const secret = (await page.getByText(/^[A-Z2-7]{32}$/).textContent()) ?? '';
  await fill(page, { 'Code à 6 chiffres': totpCode(secret, Date.now()) });
  await press(page, 'Vérifier');
  await press(page, /^Mes patients/);
  await page.getByRole('radio', { name: 'Enfants (2)' }).check();
  await expect(button(page, /Né\(e\) en/)).toHaveCount(2);
  await page.getByRole('radio', { name: 'Tous' }).check();
  // Once above the list, with the reason, and once in it.
  await expect(button(page, /^Mbala Luzolo Joseph/)).toHaveCount(2);
  await button(page, /^Mbala Luzolo Joseph/)
    .first()
    .click();
  await expect(button(page, /^Tension trop haute : 184\/112 mmHg/)).toBeInViewport({ ratio: 1 });
  const { pathname, search, hash } = new URL(page.url());
  expect([pathname + search, hash]).toEqual(['/', `#${joseph}`]);

  // What she asks him to measure stands there, and leads to his curve.
  await press(page, 'Plan de surveillance');
  await fill(page, { Intitulé: 'Tension du matin' });
  await page.getByRole('checkbox', { name: 'Tension artérielle' }).check({ force: true });
  await press(page, 'Enregistrer le plan');
  await press(part(page, 'Plan de surveillance · Tension du matin'), /^Tension artérielle/);
  await expect(page.getByRole('cell', { name: /184\/112 mmHg.*trop élevée/ })).toBeVisible();
  await press(page, 'Retour');

  // She takes note of it where she reads it.
  await press(page, 'Prendre en compte, Pouls trop rapide : 104 bpm');
  await press(page.getByRole('dialog'), 'OK');
  await expect(button(page, /^Prendre en compte, Pouls/)).toHaveCount(0);

  // However often she presses, the first answer being lost and the page left, his record has one report.
  await page.route('**/rpc/generate_monitoring_report', loseAnswer, { times: 1 });
  await press(page, 'Rapport de surveillance');
  await expect(page.getByText(/^Connexion impossible/)).toBeVisible();
  await press(page, 'Retour');
  await button(page, /^Mbala Luzolo Joseph/)
    .first()
    .click();
  for (const _tap of ['second', 'third']) await press(page, 'Rapport de surveillance');
  await expect(
    page.getByText('Rapport de surveillance (30 jours) enregistré dans le dossier.'),
  ).toBeVisible();
  await expect(button(page, /^Rapport de surveillance \(30 jours\)/)).toHaveCount(1);

  await press(page, 'Orienter vers un spécialiste');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText(/^Choisissez le spécialiste/)).toBeVisible();
  const specialists = page.getByRole('dialog').getByRole('radio');
  await press(page, 'Rechercher');
  await expect(specialists.nth(5), 'also for whoever knows no name').toBeVisible();
  await fill(page, { 'Nom du médecin': 'muk' });
  await press(page, 'Rechercher');
  await page.getByRole('radio', { name: /Mukendi Ilunga Sarah/ }).check();
  await fill(page, { 'Mission : ce que vous attendez du spécialiste': 'Tension qui résiste au traitement' });
  // The first answer is lost; there is one request all the same.
  await page.route('**/rpc/refer_to_specialist', loseAnswer, { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('Demande envoyée au spécialiste. Le patient est prévenu.')).toBeVisible();

  const specialist = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(specialist, 'sarah');
  await open(specialist, '/pro-follow-requests');
  await expect(specialist.getByText('Adressé par Tshimanga Kalala Patrick')).toHaveCount(1);
});

test('what could not be read says so, until it is read again, and a nurse is offered no prescription', async ({
  page,
}) => {
  const fail = (route: Route) => route.abort();
  const isPulse = (route: Route) => route.request().postData()?.includes('HEART_RATE');
  await enter(page, 'nurse');
  await page.route('**/rpc/patient_measurement_alerts', fail);
  await page.route('**/rpc/measurement_summary', (route) =>
    isPulse(route) ? fail(route) : route.continue(),
  );
  await page.route('**/rpc/read_patient_timeline', fail);
  // On a line that hangs one answer never comes, and the others show all the same.
  await page.route('**/rest/v1/allergies*', () => {});
  // An old link may carry the name of somebody else.
  await open(page, `/pro/patients/${monitoredPatientId}?label=Nsimba`);
  await expect(page.getByRole('heading', { name: 'Mbala Luzolo Joseph' })).toBeVisible();
  await expect(page.getByText(/^6\smesures/)).toHaveCount(1);
  await expect(page.getByText('Connexion impossible')).toHaveCount(3);
  await expect(page.getByText(/aucune alerte|aucun élément/)).toHaveCount(0);
  await page.unrouteAll();
  await part(page, 'Alertes').getByRole('button', { name: 'Réessayer' }).click();
  await expect(part(page, 'Alertes').getByText('184/112 mmHg')).toBeVisible();
  await expect(page.getByText('Connexion impossible')).toHaveCount(2);

  await expect(button(page, 'Soins et transmissions')).toBeVisible();
  await expect(button(page, 'Grossesse')).toBeVisible();
  for (const action of [
    'Consulter maintenant',
    'Plan de surveillance',
    'Orienter vers un spécialiste',
    'Rédiger une ordonnance',
  ]) {
    await expect(button(page, action)).toHaveCount(0);
  }
});

test('a doctor isn’t told that a patient comes whom nothing may reach', async ({ page }) => {
  // Somebody who was taken in without papers.
  await page.route('**/rpc/my_patients', async (route) => {
    const patients: object[] = await (await route.fetch()).json();
    await route.fulfill({ json: patients.map((each) => ({ ...each, provisional: true })) });
  });
  await enter(page, 'doctor');
  await open(page, joseph);
  await press(page, 'Consulter maintenant');
  await expect(page.getByRole('dialog')).toContainText("Appelez-le d'abord.");
  await expect(page.getByRole('dialog')).not.toContainText('Le patient est prévenu');
  await press(page, 'Démarrer');
  await expect(page).toHaveURL(/#\/teleconsult\/[\w-]+$/);
  await page.goBack();
  await press(page, 'Orienter vers un spécialiste');
  await press(page, 'Rechercher');
  await page.getByRole('radio', { name: /Mukendi Ilunga Sarah/ }).check();
  await fill(page, { 'Mission : ce que vous attendez du spécialiste': 'Tension qui résiste au traitement' });
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('Demande envoyée au spécialiste.', { exact: true })).toBeVisible();
});

test('a record that its owner closes goes from the page that a professional has open', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'nurse');
  await open(page, joseph);
  await expect(part(page, 'Alertes').getByText('184/112 mmHg')).toBeVisible();

  const owner = await signedInDevice(sandbox, 'joseph');
  const { consents } = await owner.call('my_privacy_center', { p_patient: null });
  const consent = consents?.find(({ grantee }) => grantee.includes('Béatrice'));
  await owner.call('revoke_consent', { p_consent: consent?.id ?? '' });
  await coverPage(page, true);
  await coverPage(page, false);
  await expect(page.getByText("Vous n'avez pas accès au dossier de ce patient.")).toBeVisible();
  await expect(page.getByText('184/112 mmHg')).toHaveCount(0);
  await expect(page.getByText('Dossier du patient')).toHaveCount(0);
});

test('a record that a professional has no access to stays closed, and its owner learns of the attempt', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'midwife');
  await open(page, joseph);
  await expect(page.getByText("Vous n'avez pas accès au dossier de ce patient.")).toBeVisible();
  await expect(button(page, 'Soins et transmissions')).toHaveCount(0);

  const owner = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(owner, 'joseph');
  await open(owner, `/records/consultations/history?patient=${monitoredPatientId}`);
  await expect(owner.getByText(/Ntumba Kabeya Marie/).first()).toBeVisible();
});
