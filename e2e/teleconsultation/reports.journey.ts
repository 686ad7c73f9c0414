import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { seedReportId, seedTranscriptId } from '../../sandbox/teleconsultation/seeds';
import { field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

const headache = `/records/consultations/report/${seedReportId('headache')}`;
const grace = seedId('patient PATIENT');

/** Counts how often something is read. */
function countCalls(page: Page, procedure: string): () => number {
  let count = 0;
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith(`/rpc/${procedure}`)) count += 1;
  });
  return () => count;
}

test('a doctor writes a report, loses the page, signs it, and the patient reads it', async ({
  page: doctor,
  browser,
  sandbox,
}) => {
  await enter(doctor, 'doctor');
  // This patient's record is closed to him, and an empty list of allergies would tell him that there are none.
  await open(doctor, `/teleconsult/${seedId('appointment 9')}/report`);
  await expect(doctor.getByText('demandez-lui ses allergies')).toBeVisible();
  await open(doctor, '/');
  await press(doctor, /Rapports à signer/);
  await doctor
    .getByRole('button', { name: /Nsimba.*Brouillon/ })
    .last()
    .click();
  await fill(doctor, { Conseils: 'Rester au frais' });
  await press(doctor, "Brouillon avec l'IA");
  await press(doctor, 'Garder mon texte');
  await expect(field(doctor, 'Motif')).toHaveValue(/fièvre/);
  await expect(field(doctor, 'Conseils')).toHaveValue('Rester au frais');
  await fill(doctor, { Diagnostic: 'Paludisme simple, confirmé par test rapide.' });
  await untilWritten(doctor, 'confirmé par test rapide');
  await doctor.reload();
  await unlock(doctor);
  await expect(field(doctor, 'Diagnostic')).toHaveValue(/confirmé par test rapide/);
  await press(doctor, 'Retour');
  await press(doctor, 'Rester');

  // In another tab she goes on with the same report.
  const tab = await doctor.context().newPage();
  await open(tab, doctor.url().split('#')[1] ?? '');
  await unlock(tab);
  await fill(tab, { Suivi: 'Contrôle dans trois jours' });
  await press(tab, 'Enregistrer');
  await expect(tab.getByText('Brouillon enregistré.')).toBeVisible();
  await tab.close();

  const sign = async () => {
    await press(doctor, 'Signer');
    await doctor.getByRole('dialog').getByRole('button', { name: 'Signer' }).click();
  };
  await sign();
  await expect(doctor.getByRole('alert')).toContainText('Relisez-le, puis appuyez encore une fois.');
  await expect(field(doctor, 'Suivi')).toHaveValue(/Contrôle dans trois jours/);
  await doctor.route('**/rpc/sign_report', loseAnswer, { times: 1 });
  await sign();
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await sign();
  await expect(doctor.getByText('Rapport signé : il est figé et versé au dossier.')).toBeVisible();
  await expect(doctor.getByRole('textbox')).toHaveCount(0);

  const patient = await (await anotherPhone(browser, sandbox)).newPage();
  const reads = countCalls(patient, 'get_report');
  await enter(patient, 'patient');
  await open(patient, '/records/consultations');
  await patient.getByRole('button', { name: 'Rapport du médecin' }).nth(1).click();
  await expect(patient.getByText('Paludisme simple, confirmé par test rapide.')).toBeVisible();
  await press(patient, 'Comparer avec la transcription');
  await expect(patient.getByText(/^Lecture seule/)).toBeVisible();
  await press(patient, 'Retour');
  await expect(patient.getByRole('heading', { name: 'Rapport du médecin' })).toBeVisible();
  expect(reads()).toBe(1);

  // Behind the lock nobody has looked.
  await patient.reload();
  await patient.getByRole('heading', { name: 'Tuvela est verrouillé' }).waitFor();
  await patient.waitForTimeout(2000);
  expect(reads()).toBe(1);
  await unlock(patient);
  await expect(patient.getByText('Paludisme simple, confirmé par test rapide.')).toBeVisible();
  expect(reads()).toBe(2);
});

test('a report is shared for a week, read, withdrawn and refused, and its owner sees all of it', async ({
  page: patient,
  browser,
  sandbox,
}) => {
  await enter(patient, 'patient');
  await patient.route('**/rpc/minor_rights_summary', (route) => route.abort());
  await open(patient, '/records/consultations');
  await expect(patient.getByText(/^Connexion impossible/)).toBeVisible();
  await expect(patient.getByText(/^(Aucun partage.|Partager)$/)).toHaveCount(0);
  await patient.unroute('**/rpc/minor_rights_summary');
  await press(patient, 'Réessayer');
  await expect(patient.getByText('Aucun partage.')).toBeVisible();
  await patient.getByRole('button', { name: 'Partager' }).first().click();
  await patient.getByRole('radio', { name: 'Rapport du médecin' }).check();
  await fill(patient, { 'Rechercher un médecin vérifié': 'annie' });
  await press(patient, 'Rechercher');
  await patient.getByRole('radio', { name: 'Lukusa Mwamba Annie' }).check();
  await patient.getByRole('slider').fill('7');
  await expect(patient.getByText('Durée : 7 jours')).toBeVisible();
  await patient.getByRole('dialog').getByRole('button', { name: 'Partager' }).click();
  await expect(patient.getByText('Élément partagé.')).toBeVisible();

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'annie');
  await open(doctor, `/records/consultations?patient=${grace}`);
  await expect(doctor.getByText('Transcription non partagée')).toBeVisible();
  await expect(doctor.getByText('Mes partages')).toBeHidden();
  await press(doctor, 'Rapport du médecin');
  await expect(doctor.getByText('Céphalée de tension.')).toBeVisible();
  await expect(doctor.getByText('Comparer avec la transcription')).toBeHidden();
  await press(doctor, 'Retour');

  await press(patient, "Retirer l'accès");
  await expect(patient.getByText('Terminé')).toBeVisible();

  const forbidden = "Vous n'avez pas l'autorisation d'effectuer cette action.";
  await press(doctor, 'Rapport du médecin');
  await expect(doctor.getByRole('alert')).toHaveText(forbidden);
  let downloads = 0;
  doctor.on('download', () => {
    downloads += 1;
  });
  await press(doctor, 'Télécharger');
  await expect(doctor.getByText(forbidden)).toHaveCount(2);
  expect(downloads).toBe(0);

  await press(patient, 'Qui a consulté quoi');
  const lines = patient.getByText(/ — a /);
  await expect(lines.first()).toBeVisible();
  expect((await lines.allTextContents()).slice(0, 5)).toEqual([
    'Lukusa Mwamba Annie — a téléchargé un rapport',
    'Lukusa Mwamba Annie — a lu un rapport',
    'Vous — a retiré un partage',
    'Lukusa Mwamba Annie — a lu un rapport',
    'Vous — a partagé un élément',
  ]);
  await expect(patient.getByText('refusé', { exact: true })).toHaveCount(2);
});

test('nobody reads another’s papers by typing their address', async ({ page: nurse }) => {
  await enter(nurse, 'nurse');
  const recorded = /La tentative a été enregistrée/;
  for (const [location, refusal] of [
    [headache, recorded],
    [`/records/consultations/transcript/${seedTranscriptId('headache')}`, recorded],
    [`/records/consultations?patient=${grace}`, /pas l'autorisation/],
    [`/records/consultations/history?patient=${grace}`, /pas l'autorisation/],
    [`/teleconsult/${seedId('appointment fever')}/report`, /pas l'autorisation/],
  ] as const) {
    await open(nurse, location);
    await expect(nurse.getByRole('alert')).toHaveText(refusal);
  }
});

test('a consultation at the practice offers no call, and neither it nor its report speaks of a transcript', async ({
  page: doctor,
}) => {
  await enter(doctor, 'doctor');
  await open(doctor, `/teleconsult/${seedId('appointment 1')}`);
  await expect(doctor.getByRole('heading', { name: 'Consultation', exact: true })).toBeVisible();
  const transcript = doctor.getByText(/transcription/i).filter({ visible: true });
  await expect(doctor.getByRole('button', { name: /^Commencer/ })).toBeHidden();
  await expect(transcript).toHaveCount(0);
  await press(doctor, 'Rédiger le rapport');
  await expect(doctor.getByText('Notes de travail')).toBeVisible();
  await expect(transcript).toHaveCount(0);
});
