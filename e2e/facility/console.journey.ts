import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { secondHospitalId } from '../../sandbox/facility/seeds';
import { decide, signedInDevice } from '../../sandbox/test_client';
import { seedHospitalId, seedWardId } from '../../sandbox/workspace/ward_seeds';
import { fill, photographBeside, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

// Several people work on phones of their own.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();
const refresh = (page: Page) => page.getByRole('button', { name: 'Actualiser' }).press('Enter');
const figure = (page: Page, label: string) =>
  page.getByRole('button', { name: new RegExp(`^[^D].*${label}$`) });

test('a patient comes by a transfer, gets a bed, moves, goes home, and every figure follows', async ({
  page: manager,
  sandbox,
  browser,
}) => {
  const wardDoctor = await signedInDevice(sandbox, 'florence');
  const doctor = await signedInDevice(sandbox, 'doctor');
  const consultations = seedId(`department ${seedHospitalId} OUTPATIENT`);
  const capacity = { p_total: 20, p_available: 7 };
  await wardDoctor.call('report_department_capacity', { p_department: seedWardId, ...capacity });
  await doctor.call('report_department_capacity', { p_department: consultations, ...capacity });
  /** What responders see of the ward, and of where she moves. */
  const freeBeds = async () => {
    const rows = (await doctor.call('facility_capacity')) ?? [];
    return ['Médecine interne', 'Consultations générales'].map(
      (name) => rows.find(({ department }) => department === name)?.beds_available,
    );
  };
  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(nurse, 'nurse');
  await open(nurse, `/pro/department/${seedWardId}`);
  await expect(nurse.getByText('Bokungu Lompoko Albertine')).toBeVisible();
  const onWard = nurse.getByText('Wivine Mputu Thérèse');
  await expect(onWard).toBeHidden();

  const midwife = await signedInDevice(sandbox, 'midwife');
  await midwife.call('declare_affiliation', { p_org: seedHospitalId, p_service: null, p_function: null });
  await enter(manager, 'pascaline');
  await expect(manager.getByRole('button', { name: 'À faire : Hôpital Elikya' })).toBeVisible();
  await open(manager, '/pro');
  await press(manager, /^Gestion de l'établissement/);
  await expect(figure(manager, 'Hospitalisations en cours')).toHaveText(/^12/);
  await expect(figure(manager, 'Lits disponibles')).toHaveText(/^11/);
  await expect(manager.getByRole('button', { name: 'Personnel à confirmer : 1' })).toBeVisible();

  await wardDoctor.call('decide_transfer', {
    p_transfer: seedId('transfer Thérèse'),
    p_accept: true,
    p_department: seedWardId,
    p_note: null,
  });
  await refresh(manager);
  await expect(figure(manager, 'Hospitalisations en cours')).toHaveText(/^13/);
  await expect(figure(manager, 'Admissions du jour')).toHaveText(/^1/);
  await refresh(nurse);
  await expect(onWard).toBeVisible();
  expect(await freeBeds()).toEqual([6, 7]);

  await tab(manager, 'Lits');
  const bed = manager
    .getByRole('region', { name: 'Pavillon B / Salle des femmes' })
    .getByRole('button', { name: /^G/ });
  const patient = manager.getByRole('button', { name: /^Wivine Mputu Thérèse/ });
  // Whoever looks for a free bed scrolls nowhere.
  await expect(bed).toBeInViewport({ ratio: 1 });
  await bed.click();
  await press(manager, 'Attribuer à un séjour en cours');
  await manager.route('**/rpc/assign_bed', loseAnswer, { times: 1 });
  await patient.click();
  await expect(manager.getByRole('alert')).toContainText('Connexion impossible');
  await patient.click();
  await expect(bed).toContainText('Occupé');
  await bed.click();
  await expect(manager.getByRole('dialog')).toContainText('Wivine Mputu Thérèse');
  await press(manager, 'Fermer');
  await tab(manager, "Vue d'ensemble");
  await expect(figure(manager, 'Lits disponibles')).toHaveText(/^10/);

  await tab(manager, 'Séjours');
  await expect(patient).toContainText('lit Salle des femmes / G');
  await patient.click();
  await press(manager, 'Indiquer la sortie prévue');
  await press(manager, 'Enregistrer');
  await expect(patient).toContainText('sortie prévue');
  await patient.click();
  await press(manager, 'Changer de service');
  await press(manager, 'Consultations générales');
  await expect(patient).toContainText('Consultations générales • En cours');
  await expect(patient).not.toContainText('Salle des femmes');
  expect(await freeBeds()).toEqual([7, 6]);
  await refresh(nurse);
  await expect(onWard).toBeHidden();
  await tab(manager, 'Lits');
  await expect(bed).toContainText('Disponible');

  const [inpatient] = await doctor.call('department_board', { p_department: consultations });
  const p_admission = inpatient?.admission_id ?? '';
  await doctor.call('join_admission_care', { p_admission });
  await doctor.call('discharge_patient', { p_admission, p_status: 'DISCHARGED', p_note: 'Guérie' });
  expect(await freeBeds()).toEqual([7, 7]);
  await tab(manager, "Vue d'ensemble");
  await expect(figure(manager, 'Sorties du jour')).toHaveText(/^1/);
  await expect(figure(manager, 'Séjours à clôturer')).toHaveText(/^3/);

  await tab(manager, 'Séjours');
  await manager.getByRole('radio', { name: 'À clôturer' }).check({ force: true });
  await patient.click();
  await press(manager, 'Clôture administrative');
  await press(manager, 'Domicile');
  await press(manager, 'Sans motif');
  await expect(patient).toBeHidden();
  await manager.getByRole('radio', { name: '30 derniers jours' }).check({ force: true });
  await expect(patient).toContainText('clôturé');
  await tab(manager, "Vue d'ensemble");
  await expect(figure(manager, 'Séjours à clôturer')).toHaveText(/^2/);
});

test('a manager of two hospitals comes back to the same one, tab and filter', async ({ page }) => {
  await enter(page, 'pascaline');
  await open(page, '/facility');
  const facility = page.getByLabel('Établissement géré');
  await expect(facility).toHaveValue(seedHospitalId);
  await tab(page, 'Documents');
  await expect(page.getByRole('button', { name: /^Autorisation d'ouverture/ })).toContainText('À renouveler');
  await facility.selectOption('Hôpital général Mwinda');
  await expect(page.getByRole('tab', { selected: true })).toHaveText("Vue d'ensemble");
  await figure(page, 'Pièces obligatoires manquantes').click();
  await expect(page.getByRole('button', { name: /^Justificatif d'adresse/ })).toContainText('À fournir');
  await tab(page, 'Séjours');
  await page.getByRole('radio', { name: 'Planifiées' }).check({ force: true });
  await expect(page.getByText('Rien à afficher.')).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('radio', { name: 'Planifiées' })).toBeChecked();
  await expect(facility).toHaveValue(secondHospitalId);

  // By keyboard, what others find by a long press.
  await tab(page, "Vue d'ensemble");
  await page.getByRole('button', { name: 'Définition : Exports à valider' }).press('Enter');
  await expect(page.getByRole('dialog')).toContainText('Documents générés pas encore validés');
  await press(page, 'Fermer');
  await figure(page, 'Exports à valider').click({ button: 'right' });
  await expect(page.getByRole('dialog')).toContainText('Documents générés pas encore validés');
  await press(page, 'Fermer');
});

test('an approved hospital sends the paper that it is asked for, from the notice on', async ({
  page,
  sandbox,
}) => {
  const manager = await signedInDevice(sandbox, 'pascaline');
  const path = `${seedHospitalId}/renewed.jpg`;
  await manager.storage.from('compliance-documents').upload(path, new Blob(['p'], { type: 'image/jpeg' }));
  await manager.call('submit_facility_license', {
    p_org_id: seedHospitalId,
    p_requirement_code: 'ORG_LEGAL_EXISTENCE',
    p_document_path: path,
    p_number: null,
    p_expires_on: null,
  });
  await decide(sandbox, 'refuse_document', 'Elikya: ORG_LEGAL_EXISTENCE', { reason: 'Illisible' });

  await enter(page, 'hospital');
  await open(page, '/notifications');
  await press(page, /^L'administration Tuvela vous demande une pièce/);
  await press(page, /^Preuve d'existence légale.*Refusé/);
  await photographBeside(page, 'Photo de la pièce');
  await press(page, 'Envoyer la pièce');
  await expect(
    page.getByRole('button', { name: /^Preuve d'existence légale.*En vérification/ }),
  ).toBeVisible();
  // Her file, which is approved, leads to the others.
  await open(page, '/application');
  await press(page, '2 pièces à envoyer');
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Documents');
});

test('whoever manages a hospital with its owner hears that Tuvela wants a paper, and sees that it is stopped', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'pascaline');
  await decide(sandbox, 'correct_application', 'Hôpital Elikya', { reason: 'Le mandat a expiré.' });
  await open(page, '/notifications');
  await press(page, /^L'administration Tuvela vous demande une pièce/);
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Documents');
  await expect(page.getByLabel('Établissement géré')).toHaveValue(seedHospitalId);
  await decide(sandbox, 'approve_application', 'Hôpital Elikya');
  await decide(sandbox, 'suspend_application', 'Hôpital Elikya', { reason: 'Plainte en cours.' });
  await tab(page, "Vue d'ensemble");
  await press(page, /^Hôpital Elikya : Suspendu/);
  await expect(page.getByRole('heading', { name: 'Aide et support' })).toBeVisible();
});

test('what a manager declares and plans exists once, and two managers never undo each other', async ({
  page,
  sandbox,
}) => {
  const colleague = await signedInDevice(sandbox, 'hospital');
  await enter(page, 'pascaline');
  await open(page, '/facility?tab=services');
  await press(page, 'Déclarer un service');
  await page.getByLabel('Statut').selectOption('En préparation');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Indiquez le nom du service.')).toBeVisible();
  await expect(page.getByText('Indiquez le motif.')).toBeVisible();
  await fill(page, { 'Nom du service': 'Dialyse', 'Motif (obligatoire)': 'Travaux', 'Lits déclarés': '4,0' });
  await page.route('**/rpc/save_facility_service', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('dialog')).toBeHidden();
  const service = page.getByRole('button', { name: /^Dialyse/ });
  await expect(service).toHaveCount(1);
  await expect(service).toContainText('lits déclarés 4 / enregistrés 0 / occupés 0');
  await press(page, /^Médecine interne/);
  await page.getByLabel('Statut').selectOption('Fermé temporairement');
  await expect(page.getByText('12 patients dans ce service. 1 admission prévue.')).toBeVisible();
  await press(page, 'Annuler');

  await tab(page, 'Séjours');
  await page.getByRole('radio', { name: 'Planifiées' }).check({ force: true });
  await press(page, 'Planifier une admission');
  await press(page, 'Planifier');
  await expect(page.getByText('Indiquez le nom du patient ou une référence.')).toBeVisible();
  const label = 'Nom du patient ou référence (sans motif médical)';
  await fill(page, { [label]: 'Mbala Nseka' });
  await untilWritten(page, 'Mbala Nseka');
  await page.reload();
  await unlock(page);
  await press(page, 'Planifier une admission');
  await expect(page.getByLabel(label)).toHaveValue('Mbala Nseka');
  await press(page, 'Planifier');
  await press(page, /^Mbala Nseka/);
  await press(page, 'Annuler');
  await fill(page, { Motif: 'Reportée' });
  await press(page, 'OK');
  await expect(page.getByText(/CANCELLED • Reportée/)).toBeVisible();

  const ward = page.getByRole('region', { name: 'Pavillon B / Salle des hommes' });
  const dialog = page.getByRole('dialog');
  await tab(page, 'Lits');
  await expect(page.getByRole('heading', { name: 'Dialyse' })).toBeVisible();
  await ward.getByRole('button', { name: /^G/ }).click();
  await expect(dialog).toContainText('Réservé pour Ilunga Kabwe Fidèle');
  await press(page, 'Fermer');
  await tab(page, 'Séjours');
  await press(page, /^Ilunga Kabwe Fidèle/);
  await press(page, "Ne s'est pas présenté");
  await tab(page, 'Lits');
  await ward.getByRole('button', { name: /^G/ }).click();
  await press(page, 'Attribuer à un séjour en cours');
  await fill(page, { 'Nom du patient': 'noella' });
  await press(page, /^Nzuzi Luyeye Noëlla/);
  await expect(dialog.last()).toContainText('Ce lit sera libéré');
  await press(page, 'Changer de lit');
  await expect(ward.getByRole('button', { name: /^G/ })).toContainText('Occupé');
  const elsewhere = page.getByRole('region', { name: 'Observation' });
  await elsewhere.getByRole('button', { name: /^A/ }).click();
  await press(page, 'Attribuer à un séjour en cours');
  await press(page, /^Nzuzi Luyeye Noëlla/);
  await expect(dialog.last()).toContainText('ne le voient pas sur leur tableau');
  await press(page, 'Annuler');
  await press(page, 'Fermer');
  await ward.getByRole('button', { name: /^Lit/ }).click();
  await fill(page, { 'Lits, séparés par des virgules (ex. A, B, C)': 'G, J' });
  await press(page, 'Enregistrer');
  await expect(ward.getByRole('button', { name: /^J/ })).toContainText('Disponible');
  await tab(page, 'Séjours');
  await page.getByRole('radio', { name: 'En cours' }).check({ force: true });
  await press(page, /^Nzuzi Luyeye Noëlla/);
  await press(page, /^Libérer le lit/);
  await expect(page.getByRole('button', { name: /^Nzuzi Luyeye Noëlla/ })).not.toContainText('lit ');
  await tab(page, 'Lits');
  await expect(ward.getByRole('button', { name: /^G/ })).toContainText('Disponible');

  await tab(page, 'Établissement');
  await fill(page, { 'Téléphone officiel': '+243 81 555 00 00', Horaires: '7 h – 19 h' });
  const { organization } = await colleague.call('facility_dashboard', { p_org: seedHospitalId });
  const profile = {
    trade_name: 'Elikya',
    address: organization?.address ?? '',
    province: organization?.province ?? '',
    city: organization?.city ?? '',
    phone: '+243990000000',
    email: '',
    opening_hours: '',
    operational_info: '',
  };
  await colleague.call('update_facility_profile', { p_org: seedHospitalId, p: profile });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText(
    '« Téléphone officiel » entre-temps : « +243990000000 »',
  );
  await press(page, 'Enregistrer');
  await expect(page.getByText('Informations enregistrées.')).toBeVisible();
  await expect(page.getByLabel("Nom d'usage")).toHaveValue('Elikya');
  expect((await colleague.call('facility_dashboard', { p_org: seedHospitalId })).organization).toMatchObject({
    trade_name: 'Elikya',
    phone: '+243 81 555 00 00',
    opening_hours: '7 h – 19 h',
  });
});
