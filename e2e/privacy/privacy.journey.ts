import { seedId } from '../../sandbox/engine/seed_id';
import { decide } from '../../sandbox/test_client';
import { field, part, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock } from '../tuvela';

const patientId = seedId('patient PATIENT');

test('what a patient withdraws on her phone is refused on the doctor’s', async ({
  page,
  browser,
  sandbox,
}) => {
  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${patientId}`);
  const doses = doctor.getByText('Amlodipine 5 mg');
  await expect(doses).toBeVisible();
  await open(doctor, `/pro/access-rights?patient=${patientId}`);
  const allowed = part(doctor, "Informations auxquelles j'ai accès");
  await expect(allowed.getByText('Dossier médical')).toBeVisible();

  await enter(page, 'patient');
  await open(page, '/records/privacy');
  const consents = part(page, 'Mes consentements');
  await expect(consents.getByText('Tshimanga Kalala Patrick')).toBeVisible();
  await consents.getByRole('button', { name: 'Retirer' }).first().click();
  const question = page.getByRole('dialog');
  await expect(question.getByRole('button', { name: 'Confirmer' })).toBeVisible();
  await expect(question).toContainText("vous ne pourrez choisir de nouveau qu'un médecin");
  // At one moment: the question may still be on its way up.
  const [no, yes] = await question
    .getByRole('button', { name: /^(Annuler|Confirmer)$/ })
    .evaluateAll((buttons) =>
      buttons.map((button) => {
        const { width, height, y } = button.getBoundingClientRect();
        return [width, height, y];
      }),
    );
  expect(no).toEqual(yes);
  expect(yes).toBeDefined();

  await page.route('**/rpc/revoke_consent', (route) => route.abort(), { times: 1 });
  await press(page, 'Confirmer');
  await expect(question.getByRole('alert')).toContainText('Connexion impossible');
  await expect(page.getByText("C'est fait.")).toBeHidden();
  await press(page, 'Confirmer');
  await expect(page.getByText("C'est fait.")).toBeVisible();
  await expect(consents.getByText('Tshimanga Kalala Patrick')).toBeHidden();
  await press(page, 'Historique de mes décisions');
  await expect(page.getByText('Autorisation retirée')).toBeVisible();

  // Whoever would go on to prescribe is told to ask, not that a list hasn't come.
  await open(doctor, `/pro/patients/${patientId}/prescribe`);
  await expect(doctor.getByText(/^Vous n'avez pas accès au dossier de ce patient/)).toBeVisible();

  // Neither does what his phone has read before stay on it.
  await open(doctor, `/pro/patients/${patientId}`);
  await expect(doctor.getByText("Vous n'avez pas accès au dossier de ce patient.")).toBeVisible();
  await expect(doses).toBeHidden();
  await open(doctor, `/pro/access-rights?patient=${patientId}`);
  await expect(allowed).toBeVisible();
  await doctor.reload();
  await unlock(doctor);
  await expect(allowed.getByText('Rien pour le moment.')).toBeVisible();
  await expect(doctor.getByText("Aucune autorisation en cours : l'accès est refusé.")).toBeVisible();

  // Neither an address that he types nor one that names nobody tells him more.
  await open(doctor, `/records/privacy?patient=${patientId}`);
  await expect(doctor.getByRole('alert')).toBeVisible();
  await expect(doctor.getByText('Mes consentements')).toBeHidden();
  let asked = 0;
  await doctor.route('**/rpc/my_access_rights', (route) => {
    asked++;
    return route.continue();
  });
  await open(doctor, '/pro/access-rights');
  await expect(doctor.getByRole('alert')).toContainText('Ce lien ne dit pas de quel patient');
  expect(asked).toBe(0);
});

test('a mother ends a doctor’s access to her child’s record, not to her own', async ({ page }) => {
  const child = seedId('patient Nathan');
  await enter(page, 'patient');
  await open(page, `/records/privacy?patient=${child}&acting`);
  const ended = page.waitForRequest('**/rpc/end_professional_access');
  await page.getByRole('button', { name: "Retirer l'accès" }).first().click();
  await press(page, 'Confirmer');
  expect((await ended).postDataJSON()).toMatchObject({ p_patient: child });
});

test('a request about data is sent once, answered by Tuvela, and its answer read', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/records/privacy');
  await press(page, 'Faire une demande');
  await page.getByRole('radio', { name: 'Supprimer des données' }).check();
  await expect(
    page.getByText(/^Les informations médicales déjà inscrites doivent être conservées/),
  ).toBeVisible();
  await field(page, 'Précisions (facultatif)').fill('  Mes anciennes mesures  ');
  await page.route('**/rpc/submit_privacy_request', loseAnswer, { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('Demande envoyée : vous recevrez une réponse.')).toBeVisible();
  const requests = part(page, 'Mes demandes de retrait ou de suppression');
  await expect(requests.getByText('Supprimer des données')).toHaveCount(1);
  await expect(requests.getByText(/réponse attendue avant le/)).toBeVisible();

  await decide(sandbox, 'refuse_privacy_request', 'DELETE_DATA', {
    response: 'Ces mesures appartiennent à votre dossier.',
    legal_basis: 'MEDICAL_RECORD_KEEPING',
  });
  await open(page, '/notifications');
  await page.getByRole('button', { name: /^Votre demande sur vos données a reçu une réponse/ }).click();
  await expect(requests.getByText('Réponse : Ces mesures appartiennent à votre dossier.')).toBeVisible();
  await expect(requests.getByText(/refusée/)).toBeVisible();
  await expect(requests.getByRole('button', { name: 'Annuler' })).toBeHidden();
});

test('whoever disconnects her own phone is signed out, and can sign in on it again', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/records/privacy');
  const devices = part(page, 'Les appareils connectés');
  // A carer and a meter go at once, and leave the others in their place.
  for (const name of ['Ilunga Mwamba Christian', 'Tensiomètre du salon']) {
    await devices.getByRole('button', { name: `Retirer, ${name}` }).click();
    await expect(devices.getByText(name)).toBeHidden();
  }
  await devices.getByRole('button', { name: 'Retirer' }).first().click();
  await press(page, 'Confirmer');
  await expect(page.getByText('Cet appareil a été retiré de votre compte.')).toBeVisible();
  await enter(page, 'patient');
});
