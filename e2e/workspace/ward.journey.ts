import type { Locator, Page } from '@playwright/test';
import { confirmedDevice, decide, shownCode, signedInDevice } from '../../sandbox/test_client';
import { seedHospitalId, seedWardId, wardPatientId } from '../../sandbox/workspace/ward_seeds';
import { fill, press } from '../filling_in';
import { choose, sign } from '../pharmacy/prescription_steps';
import { anotherPhone, enter, expect, loseAnswer, open, signIn, test, unlock, untilWritten } from '../tuvela';

// Several people work on phones of their own.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

const ward = `/pro/department/${seedWardId}` as const;

/** What can be done for a patient of the ward stands in her menu. */
async function chooseFor(row: Locator, what: string): Promise<void> {
  await row.getByRole('button', { name: /^Menu/ }).click();
  await row.page().getByRole('dialog').getByRole('button', { name: what }).click();
}

test('a transferred patient comes to the ward, is taken in charge there, and goes home', async ({
  page: doctor,
  sandbox,
  browser,
}) => {
  await signIn(doctor, 'florence');
  await unlock(doctor);
  await doctor.getByRole('navigation').waitFor();
  await open(doctor, '/pro');
  await press(doctor, /^Second facteur requis/);
  await fill(doctor, { 'Code à 6 chiffres': await shownCode(sandbox, 'florence') });
  await press(doctor, 'Vérifier');
  await press(doctor, /^Mes tâches/);
  const requests = doctor.getByRole('button', { name: /Demande de transfert/ });
  await expect(requests).toHaveCount(2);
  await requests.first().click();
  await expect(doctor.getByRole('dialog')).toContainText('Hépatite aiguë, besoin de surveillance');
  await expect(doctor.getByRole('dialog')).toContainText('Âge : 39 · Sexe : Féminin');
  await doctor.route('**/rpc/decide_transfer', (route) => route.abort(), { times: 1 });
  await press(doctor, 'Accepter et admettre');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Accepter et admettre');
  await expect(doctor.getByRole('dialog')).toBeHidden();
  await expect(requests).toHaveCount(1);

  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(nurse, 'nurse');
  await press(nurse, 'Mon service');
  const patient = nurse.getByText('Wivine Mputu Thérèse');
  const row = nurse
    .locator('div', { has: patient })
    .filter({ has: nurse.getByRole('button') })
    .last();
  await decide(sandbox, 'raise_clinical_alert', 'Thérèse');
  await chooseFor(row, 'Prendre en charge');
  await expect(row).toContainText('Tension très basse');
  await chooseFor(row, 'Ouvrir le dossier');
  await expect(nurse.getByRole('heading', { name: 'Wivine Mputu Thérèse', level: 1 })).toBeVisible();
  await press(nurse, 'Retour');

  await chooseFor(row, 'Sortie');
  await expect(nurse.getByRole('dialog')).toContainText('Wivine Mputu Thérèse');
  await fill(nurse, { 'Conditions de sortie, suivi prévu': 'ok' });
  await expect(nurse.getByRole('button', { name: 'Envoyer' })).toBeDisabled();
  await fill(nurse, { 'Conditions de sortie, suivi prévu': 'Décédée ce matin' });
  await expect(nurse.getByText(/n'envoyez pas de sortie/)).toBeVisible();
  await fill(nurse, { 'Conditions de sortie, suivi prévu': 'Repos, contrôle dans une semaine' });
  await nurse.route('**/rpc/discharge_patient', loseAnswer, { times: 1 });
  await press(nurse, 'Envoyer');
  await expect(nurse.getByRole('alert')).toContainText('Connexion impossible');
  await press(nurse, 'Envoyer');
  await expect(nurse.getByRole('dialog')).toBeHidden();
  await expect(patient).toBeHidden();

  await press(nurse, 'Déclarer la capacité');
  await fill(nurse, { 'Lits au total': '40' });
  await press(nurse, 'Envoyer');
  await expect(nurse.getByText('Ce champ est obligatoire.')).toBeVisible();
  await fill(nurse, { 'Lits libres': '7' });
  await press(nurse, 'Envoyer');
  await expect(nurse.getByText('Capacité enregistrée (datée).')).toBeVisible();

  const home = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(home, 'therese');
  await open(home, '/notifications');
  await expect(home.getByText(/^Admission à l'hôpital enregistrée/)).toBeVisible();
  await expect(home.getByText(/^Sortie de l'hôpital enregistrée/)).toBeVisible();
  await open(home, '/records/timeline');
  await expect(home.getByText("Sortie de l'hôpital : Repos, contrôle dans une semaine")).toBeVisible();
});

test('what a nurse has written about a patient who has gone home meanwhile is found again and saved', async ({
  page: nurse,
  sandbox,
  browser,
}) => {
  const albertine = /^Bokungu Lompoko Albertine/;
  const rowOf = (page: Page) =>
    page
      .locator('div', { has: page.getByText(albertine) })
      .filter({ has: page.getByRole('button') })
      .last();
  await enter(nurse, 'nurse');
  await open(nurse, ward);
  await chooseFor(rowOf(nurse), 'Prendre en charge');
  await chooseFor(rowOf(nurse), 'Ouvrir le dossier');
  await press(nurse, 'Soins et transmissions');
  await nurse.getByRole('tab', { name: 'Constantes' }).click();
  await fill(nurse, { Pouls: '88' });
  await nurse.getByRole('tab', { name: 'Transmissions' }).click();
  await fill(nurse, { 'État observé du patient': 'Calme, a bien dormi' });
  await untilWritten(nurse, '88', 'Calme, a bien dormi');

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'florence');
  await open(doctor, ward);
  await chooseFor(rowOf(doctor), 'Sortie');
  await expect(doctor.getByRole('dialog')).toContainText(/Encore à faire\s: Revoir la dose de diurétique/);
  await fill(doctor, { 'Conditions de sortie, suivi prévu': 'Contrôle dans une semaine' });
  await press(doctor, 'Envoyer');
  await expect(doctor.getByText(albertine)).toHaveCount(0);

  await nurse.reload();
  await unlock(nurse);
  await open(nurse, '/');
  await press(nurse, /^Notes non enregistrées.*Albertine/);
  await press(nurse, 'Enregistrer les constantes');
  await expect(nurse.getByText('Constantes enregistrées.')).toBeVisible();
  await nurse.getByRole('tab', { name: 'Transmissions' }).click();
  await press(nurse, 'Valider');
  await nurse.getByRole('dialog').getByRole('button', { name: 'Valider' }).click();
  await expect(nurse.getByText('Transmission validée.')).toBeVisible();
  await open(nurse, '/');
  await expect(nurse.getByText('Notes non enregistrées')).toHaveCount(0);
});

test('a doctor gives a nurse a task, and hears how it went', async ({ page: doctor, sandbox, browser }) => {
  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(nurse, 'nurse');
  await enter(doctor, 'florence');
  await open(doctor, '/tasks');
  // It opens on her patients' alerts.
  await doctor.getByRole('radio', { name: 'À faire' }).check({ force: true });
  // Reads are tried twice.
  await doctor.route('**/rpc/task_assignees', (route) => route.abort(), { times: 2 });
  await press(doctor, 'Nouvelle tâche');
  await expect(doctor.getByRole('alert')).toContainText('Collègues et services');
  await press(doctor, 'Réessayer');
  await press(doctor, 'Créer la tâche');
  await expect(doctor.getByText('Indiquez le titre de la tâche.')).toBeVisible();
  await fill(doctor, { Titre: 'Appeler le laboratoire' });
  await doctor.getByRole('radio', { name: 'Urgente' }).check({ force: true });
  await fill(doctor, { 'Fondement de la priorité (protocole, consigne)': 'Résultat attendu' });
  await doctor.getByLabel('Attribuer à').selectOption('Ngalula Mbuyi Béatrice');
  await doctor.route('**/rpc/create_care_task', loseAnswer, { times: 1 });
  await press(doctor, 'Créer la tâche');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Créer la tâche');
  await expect(doctor.getByRole('dialog')).toBeHidden();
  // Whoever gives up after a lost answer sees that it had arrived, and doesn't write it once more.
  await press(doctor, 'Nouvelle tâche');
  await fill(doctor, { Titre: 'Injecter la morphine' });
  await doctor.route('**/rpc/create_care_task', loseAnswer, { times: 1 });
  await press(doctor, 'Créer la tâche');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Fermer');
  await press(doctor, 'Quitter');
  await expect(doctor.getByRole('button', { name: /Injecter la morphine/ })).toBeVisible();
  await doctor.getByRole('radio', { name: 'Créées' }).check({ force: true });
  const task = (page: Page) => page.getByRole('button', { name: /Appeler le laboratoire/ });
  await expect(task(doctor)).toHaveCount(1);
  await expect(task(doctor)).toContainText('→ Ngalula Mbuyi Béatrice');

  await open(nurse, '/notifications');
  await nurse
    .getByRole('button', { name: /^Une tâche vous est confiée/ })
    .first()
    .click();
  await expect(nurse.getByRole('heading', { name: 'Tâches et alertes' })).toBeVisible();
  await task(nurse).click();
  await expect(nurse.getByText('Urgente (Résultat attendu)')).toBeVisible();
  await task(doctor).click();
  await expect(doctor.getByRole('button', { name: 'Commencer' })).toBeVisible();
  await press(nurse, 'Commencer');
  await expect(nurse.getByText('Statut → En cours')).toBeVisible();
  // What she still sees isn't so any more.
  await press(doctor, 'Commencer');
  await expect(doctor.getByText(/^Un collègue a changé cette tâche entre-temps/)).toBeVisible();
  await expect(doctor.getByText('Statut → En cours')).toBeVisible();
  await press(doctor, 'Fermer');
  await expect(nurse.getByRole('button', { name: 'Commencer' })).toBeHidden();
  await press(nurse, 'Ajouter un commentaire');
  await fill(nurse, { 'Votre commentaire': 'Ligne occupée' });
  await nurse.route('**/rpc/comment_care_task', loseAnswer, { times: 1 });
  await press(nurse, 'OK');
  await expect(nurse.getByRole('alert')).toContainText('Connexion impossible');
  await press(nurse, 'OK');
  await press(nurse, 'Réalisée');
  await fill(nurse, { 'Observation (facultative)': 'Résultat dans une heure' });
  await press(nurse, 'OK');
  await expect(nurse.getByText('Statut → Réalisée')).toBeVisible();
  await expect(nurse.getByText(/Ligne occupée/)).toHaveCount(1);
  await press(nurse, 'Fermer');
  await expect(task(nurse)).toBeHidden();

  await doctor.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(task(doctor)).toContainText('Réalisée');
  await task(doctor).click();
  await expect(doctor.getByText('Résultat dans une heure').first()).toBeVisible();
});

test('a worklist is worked off, to the medicine that a pharmacy has not got', async ({ page }) => {
  await enter(page, 'florence');
  await open(page, '/tasks?tab=alerts');
  await expect(page.getByText(/^Résultat critique.•/)).toBeVisible();
  const alert = (kind: string) => page.locator('[data-holds-rows]').filter({ hasText: kind });
  await alert('Mesure').getByRole('button', { name: 'Ouvrir le dossier' }).click();
  await expect(page.getByText('Critique — Saturation en oxygène')).toBeVisible();
  await press(page, 'Retour');
  const rule = alert('Règle clinique');
  await rule.getByRole('button', { name: 'Pris en compte' }).click();
  await press(page, 'OK');
  await expect(rule).toBeHidden();

  await open(page, '/pro/worklist');
  const item = (name: string) => page.getByRole('button', { name: new RegExp(name) });
  const work = async (name: string, label: string, text: string) => {
    await item(name).first().click();
    if (text) await fill(page, { [label]: text });
    await press(page, 'Envoyer');
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(item(name)).toBeHidden();
  };
  // What she acknowledges stands before her eyes, and on the patient's page.
  await item('Résultat critique à acquitter').click();
  await expect(page.getByRole('dialog')).toContainText('Troponine : 214 ng/L');
  await press(page, 'Ouvrir le dossier');
  await expect(page.getByText('Pourquoi : Troponine : 214 ng/L')).toBeVisible();
  await expect(page.getByText('Aucun document importé.')).toBeVisible();
  await expect(page.getByText('Normal : aucune alerte ouverte.')).toHaveCount(0);
  await page.goBack();
  await press(page, 'Envoyer');
  await expect(item('Résultat critique à acquitter')).toBeHidden();
  await work('Alerte de mesures', 'Valeur 86 % ; seuils fixés : bas 90, haut —.', 'Oxygène augmenté');
  await work('Oublis de traitement', 'Note (facultative) : action entreprise', 'Expliqué à la famille');
  const offer = page.getByRole('button', { name: 'Écrire' });
  await expect(offer).toBeVisible();
  await item('Effet indésirable déclaré').click();
  await expect(page.getByRole('button', { name: 'Envoyer' })).toBeDisabled();
  // It was about the patient before.
  await expect(offer).toBeHidden();
  await press(page, 'Annuler');
  await work('Effet indésirable déclaré', 'Votre évaluation (obligatoire)', 'Dose réduite');
  for (const left of [1, 0]) {
    await item('Demande de transfert').first().click();
    await press(page, 'Refuser');
    await fill(page, { 'Motif (obligatoire)': 'Plus aucun lit libre' });
    await press(page, 'Envoyer');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(item('Demande de transfert')).toHaveCount(left);
  }
  await item('Demande de substitution').click();
  await expect(page.getByText('À remplacer : Artésunate.')).toBeVisible();
  await expect(page.getByText(/^Aucune allergie notée, et l'identité n'est pas vérifiée/)).toBeVisible();
  const prescribe = async (typed: string, pack: RegExp) => {
    await choose(page, 1, typed, pack);
    await page.keyboard.type('2 comprimés');
    await page.getByRole('radio', { name: '2', exact: true }).check();
    await fill(page, { Quantité: '12' });
    await sign(page);
    await press(page, 'Signer quand même');
  };
  await prescribe('dolo', /^Dolokin.*500/);
  await expect(page.getByText(/L'ancienne ordonnance reste valable/)).toBeVisible();
  await press(page, 'Changer');
  await prescribe('mala', /^Malakita.*Boîte de 24/);
  await expect(page.getByText(/L'ancienne ordonnance reste valable/)).toBeHidden();
  await expect(page.getByText(/^Ordonnance signée/)).toBeVisible();
  await open(page, '/pro/worklist');
  await expect(item('Demande de substitution')).toBeHidden();
  // Somebody has to take it again, and is told what.
  await item('Prélèvement').click();
  await press(page, 'Créer une tâche');
  await expect(page.getByLabel('Titre')).toHaveValue(
    'Prélèvement à refaire • Troponine, Ionogramme\u00a0: Hémolysé',
  );

  await open(page, '/tasks');
  await page.getByRole('radio', { name: 'Alertes' }).check({ force: true });
  await expect(page.getByText('Aucune alerte ouverte.')).toBeVisible();
});

test('a hospital that opens the tasks of health workers is led to its own, and to who says that she works there', async ({
  page,
  sandbox,
}) => {
  const midwife = await signedInDevice(sandbox, 'midwife');
  await midwife.call('declare_affiliation', { p_org: seedHospitalId, p_service: null, p_function: null });
  await enter(page, 'hospital');
  await open(page, '/pro/worklist');
  await expect(page.getByText(/^Chaque soignant trouve ses tâches ici/)).toBeVisible();
  await press(page.getByRole('main'), 'Accueil');
  await expect(page.getByRole('button', { name: /^Gestion de l'établissement/ })).toBeVisible();
  const waiting = page.getByRole('button', { name: /Personnel à confirmer/ });
  await waiting.click();
  await press(page, 'Accepter');
  await expect(page.getByText(/SF-KC-0356.*Confirmé/)).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Gestion de l'établissement/ })).toBeVisible();
  await expect(waiting).toBeHidden();
});

test('whoever sends a mother home reads what endangers her newborn', async ({ page, sandbox }) => {
  const doctor = await confirmedDevice(sandbox, 'florence');
  const p_patient = wardPatientId('Irène');
  const unknown = { lmp_date: '', edd: '', gravida: '', para: '', obstetric_history: '', risk_factors: [] };
  await doctor.call('open_pregnancy', { p_patient, p: { ...unknown, edd_method: 'LMP' } });
  const pregnancies = () => doctor.call('pregnancy_overview', { p_patient });
  const now = new Date().toISOString();
  await doctor.call('record_delivery', {
    p_pregnancy: String((await pregnancies())?.[0]?.id),
    p: {
      delivered_at: now,
      mode: 'VAGINAL',
      mother_outcome: '',
      notes: '',
      newborns: [{ sex: 'MALE', birth_weight_g: 2900, apgar_1: 8, apgar_5: 9, notes: '' }],
    },
  });
  const child = (await pregnancies())?.[0]?.newborns?.[0]?.patient_id ?? '';
  const taken = () => ({ quality: 'GOOD', measured_at: now, client_id: crypto.randomUUID() }) as const;
  await doctor.call('record_measurements', {
    p_patient: child,
    p_items: [
      { ...taken(), type: 'BODY_TEMPERATURE', value: 34.8, unit: '°C' },
      { ...taken(), type: 'SPO2', value: 82, unit: '%' },
    ],
  });

  await enter(page, 'florence');
  await open(page, ward);
  await expect(page.getByText(/^Nouveau-né de Lelo Mavungu Irène. Température trop basse/)).toBeVisible();
  await press(page, /^Menu, Lelo Mavungu Irène/);
  await press(page, 'Sortie');
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText('Nouveau-né de Lelo Mavungu Irène. Température trop basse : 34,8');
  await expect(dialog).toContainText(/Nouveau-né de Lelo Mavungu Irène\. [^.]*oxygène[^.]* : 82/);
  // Her own page has the way to the child below her record, and above everything while it is in danger.
  await open(page, `/pro/patients/${p_patient}`);
  const newborn = page.getByRole('button', { name: /^Nouveau-né de Lelo Mavungu Irène/ });
  await expect(newborn).toHaveCount(2);
  await expect(newborn.first()).toBeInViewport();
});
