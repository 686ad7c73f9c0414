import { seedId } from '../../sandbox/engine/seed_id';
import { decide } from '../../sandbox/test_client';
import { field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';
import { checks, choose, sign } from './prescription_steps';

const grace = `/pro/patients/${seedId('patient PATIENT')}`;

test('a doctor writes a prescription, is warned, corrects it and signs it once, and the patient is told', async ({
  page: doctor,
  browser,
  sandbox,
}) => {
  test.slow();
  const created: string[] = [];
  doctor.on('request', (request) => {
    if (request.url().endsWith('/rpc/create_prescription')) created.push(request.postData() ?? '');
  });
  await enter(doctor, 'sarah');
  await open(doctor, `${grace}?label=Gr%C3%A2ce`);
  const allergies = doctor.getByText(/^Allergies connues/).filter({ visible: true });
  await expect(allergies).toContainText('Pénicilline');
  await press(doctor, 'Rédiger une ordonnance');
  await choose(doctor, 1, 'amoxi', /^Amoxilembe.*Gélule/);
  await expect(field(doctor, 'Unité')).toHaveValue('gélules');
  // While the editor opens, the page below still shows those of its own.
  await expect(allergies).toContainText('Pénicilline');
  await doctor.keyboard.type('1 gélule');
  await doctor.getByRole('radio', { name: '3', exact: true }).check();
  await fill(doctor, { Quantité: '1.2.3', Unité: 'boîte' });
  await sign(doctor);
  await expect(field(doctor, 'Quantité')).toBeFocused();
  await fill(doctor, { Quantité: '1,5' });

  await untilWritten(doctor, '1,5');
  await doctor.reload();
  await unlock(doctor);
  await expect(field(doctor, 'Quantité')).toHaveValue('1,5');
  await sign(doctor);
  await expect(checks(doctor)).toContainText('Médicament 1 — Allergie connue du patient : Pénicilline');
  await expect(checks(doctor)).toContainText('Ce médicament se compte en gélules');
  await doctor.keyboard.press('Enter');
  await expect(checks(doctor)).toBeHidden();
  expect(created).toEqual([]);

  // Nobody knows what a medicine is that was typed by hand: what she mustn't be given stands beside the buttons.
  await press(doctor, 'Changer');
  await fill(doctor, { 'Médicament (DCI)': 'Augmentin', Dosage: '1 g', Forme: 'comprimé' });
  await fill(doctor, { 'Motif de saisie hors catalogue': 'Seul en stock' });
  await sign(doctor);
  await expect(checks(doctor)).toContainText('Médicament saisi hors catalogue');
  await expect(checks(doctor)).toContainText(/Allergies connues.*Pénicilline/);
  await doctor.keyboard.press('Enter');
  await choose(doctor, 1, 'azi', /^Azikongo/);
  await decide(sandbox, 'set_prescription_signature', 'Signing fails');
  const signAnyway = async () => {
    await sign(doctor);
    await expect(checks(doctor)).toContainText('Aucune alerte détectée sur les lignes.');
    await expect(checks(doctor)).toContainText(
      /Première prise.*Médicament 1 — (Aujourd'hui|Demain) à \d\d:00/,
    );
    await press(doctor, 'Signer quand même');
  };
  await signAnyway();
  await expect(doctor.getByRole('alert')).toContainText("L'ordonnance reste en brouillon");
  await fill(doctor, { Unité: 'cp' });
  await decide(sandbox, 'set_prescription_signature', 'valid');
  await doctor.route('**/sign', loseAnswer, { times: 1 });
  await signAnyway();
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await signAnyway();
  await expect(doctor.getByText('Ordonnance signée. Le patient la retrouve avec son QR.')).toBeVisible();
  await fill(doctor, { Unité: 'sachets', Posologie: '1 comprimé matin et soir' });
  await expect(doctor.getByText(/^Ordonnance signée/)).toBeHidden();
  await sign(doctor);
  await expect(checks(doctor)).toContainText('Elle reste valable : celle-ci s’y ajoute.');
  await expect(checks(doctor)).toContainText('ne correspond pas aux prises par jour');
  await press(doctor, 'Corriger');
  expect(created).toHaveLength(2);
  expect(created[1]).toContain('"quantity":1.5');
  await press(doctor, 'Fermer');
  await expect(doctor.getByRole('heading', { name: 'Grâce' })).toBeVisible();

  const patient = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(patient, 'patient');
  await open(patient, '/notifications');
  await expect(patient.getByText('Votre ordonnance est prête : montrez-la à la pharmacie.')).toHaveCount(2);
});

test('nobody signs without knowing what the checks said, or that they said nothing', async ({
  page: doctor,
  sandbox,
}) => {
  await enter(doctor, 'sarah');
  await open(doctor, `${grace}/prescribe?label=Gr%C3%A2ce`);
  await choose(doctor, 1, 'doxorubicine', /Doxorubicine/);
  await fill(doctor, { Posologie: '50 mg', Quantité: '1', Unité: 'flacon' });
  await sign(doctor);
  await expect(doctor.getByRole('alert')).toHaveText(
    'Ce médicament dépasse votre habilitation de prescription.',
  );

  await press(doctor, 'Changer');
  await choose(doctor, 1, 'solaire', /Crème solaire/);
  await sign(doctor);
  await expect(checks(doctor)).toContainText("Ce produit n'est pas un médicament (Cosmétique)");
  await expect(doctor.getByRole('button', { name: 'Signer quand même' })).toHaveCount(0);
  await press(doctor, 'Corriger');

  await press(doctor, 'Changer');
  await choose(doctor, 1, 'charbon', /Charbon activé/);
  await sign(doctor);
  await expect(field(doctor, 'Dosage')).toBeFocused();
  await expect(doctor.getByText(/^Absent du catalogue/)).toBeVisible();
  await press(doctor, 'Changer');
  await choose(doctor, 1, 'azi', /^Azikongo/);
  await decide(sandbox, 'set_prescription_checks', 'Checks fail');
  await decide(sandbox, 'set_prescription_signature', 'test signatures');
  await sign(doctor);
  await expect(checks(doctor).getByRole('alert')).toBeVisible();
  await doctor.route('**/rpc/create_prescription', async (route) => {
    await open(doctor, '/notifications');
    await route.continue();
  });
  await press(doctor, 'Signer quand même');
  await expect(doctor.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  await expect(doctor.getByText(/signature de TEST/)).toBeVisible();
});

test('a product that the registry lacks is asked for', async ({ page: doctor }) => {
  await enter(doctor, 'sarah');
  await open(doctor, `${grace}/prescribe?label=Gr%C3%A2ce`);
  await press(doctor, 'Rechercher un médicament dans le catalogue');
  await doctor.getByRole('textbox').fill('Mbongolo');
  await press(doctor, "Demander l'ajout de ce produit");
  await expect(field(doctor, 'Nom commercial')).toHaveValue('Mbongolo');
  await doctor.route('**/rpc/medicine_request_add', (route) => route.abort(), { times: 1 });
  await press(doctor, 'Envoyer');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Envoyer');
  await expect(doctor.getByText('Demande envoyée.')).toBeVisible();
  await expect(doctor.getByRole('dialog')).toHaveCount(0);
});
