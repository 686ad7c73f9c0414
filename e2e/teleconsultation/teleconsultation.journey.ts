import type { BrowserContext, Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { seedId } from '../../sandbox/engine/seed_id';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice } from '../../sandbox/test_client';
import { closePhone, expectMore, openPhone } from '../calls/call_media';
import { field, press } from '../filling_in';
import { test as base, enter, expect, open } from '../tuvela';

const test = base.extend<{ phones: BrowserContext[] }>({
  phones: async ({ sandbox }, use) => {
    const phones = [await openPhone(sandbox.url), await openPhone(sandbox.url)];
    await use(phones);
    await Promise.all(phones.map(closePhone));
  },
});

// Two phones each time, on a machine that does other things too.
test.describe.configure({ timeout: 300_000 });

/** Today's video consultation of the seeded patient and doctor. */
const today = `/teleconsult/${seedId('appointment 3')}`;

async function signIn(phones: BrowserContext[]): Promise<[patient: Page, doctor: Page]> {
  const [patient, doctor] = await Promise.all(phones.map((phone) => phone.newPage()));
  if (!patient || !doctor) throw new Error('Two phones are needed');
  await enter(patient, 'patient');
  await enter(doctor, 'doctor');
  return [patient, doctor];
}

/** Who has sent sound for the transcript since then, by the last name. */
async function heardSince(moment: number, sandbox: Sandbox): Promise<string[]> {
  const listed = await fetch(`${sandbox.url}/operator/transcript_sounds`);
  const sounds: { arrived: string; from: string; loudest: number }[] = await listed.json();
  const heard = sounds.filter(({ arrived, loudest }) => Date.parse(arrived) > moment && loudest > 0);
  return [...new Set(heard.map(({ from }) => from.split(' ')[0] ?? ''))].sort();
}

const both = ['Nsimba', 'Tshimanga'];

/** The longest that a block of sound, or the news of a pause, is on its way. */
const blockLength = 7_000;

/** Waits until these are written down, and nobody else: on a busy machine a block may still be late. */
async function expectHeard(sandbox: Sandbox, people: string[]): Promise<void> {
  await expect(async () => {
    const moment = Date.now();
    await new Promise((resolve) => setTimeout(resolve, blockLength));
    expect(await heardSince(moment, sandbox)).toEqual(people);
  }).toPass({ timeout: 90_000 });
}

const agreed = (page: Page) => page.getByText('Transcription acceptée des deux côtés');
const without = (page: Page) => page.getByText('Consultation sans transcription');

test('both agree, talk and are written down, each as long as she is in the room and not muted', async ({
  phones,
  sandbox,
}) => {
  const [patient, doctor] = await signIn(phones);
  await open(patient, today);
  await press(patient, 'Oui');
  await expect(patient.getByText("Transcription : en attente de l'autre personne")).toBeVisible();
  await press(patient, 'Rejoindre la consultation');
  await open(doctor, today);
  await press(doctor, 'Oui');
  await expect(agreed(doctor)).toBeVisible();
  await press(doctor, 'Commencer la consultation');
  for (const page of [patient, doctor]) {
    await expectMore(page, 'frames');
    await expectMore(page, 'loudness');
  }
  await expect.poll(() => heardSince(0, sandbox), { timeout: 30_000 }).toEqual(both);

  // The call server closes the room, and they meet in the next one.
  await decide(sandbox, 'empty_call_rooms', 'ROOM_DELETED');
  for (const page of [patient, doctor]) await expectMore(page, 'frames');
  const moment = Date.now();
  await expect.poll(() => heardSince(moment, sandbox), { timeout: 30_000 }).toEqual(both);

  await press(patient, 'Couper le micro');
  await press(doctor, 'Rédiger le rapport');
  await expectHeard(sandbox, ['Tshimanga']);
  await expectMore(patient, 'frames');
  // The way home ends the call, so it asks; the record opens over it.
  await expect(doctor.getByText('Allergies connues').last()).toBeVisible();
  await press(doctor, 'Accueil');
  await press(doctor, 'Rester');
  await doctor.goBack();
  await press(doctor, 'Ouvrir le dossier');
  await expect(doctor.getByRole('heading', { name: 'Nsimba Makiese Grâce' })).toBeVisible();
  await expectMore(patient, 'frames');
  // They are talking already: it leads back to them, and begins no second consultation.
  await press(doctor, 'Consulter maintenant');

  await press(patient, 'Activer le micro');
  await press(doctor, 'Raccrocher');
  await expectHeard(sandbox, ['Nsimba']);

  await press(doctor, 'Terminer la consultation');
  await expect(doctor.getByText(/^L'appel et la transcription s'arrêtent/)).not.toContainText(
    "n'est pas venu",
  );
  await press(doctor, 'Terminer');
  await expect(doctor).toHaveURL(/report$/);
  await expect(patient.getByText('La transcription est scellée')).toBeVisible();
  await expect(patient.getByRole('button', { name: 'Raccrocher' })).toBeHidden();

  await press(doctor, "Brouillon avec l'IA");
  await expect(field(doctor, 'Motif')).toHaveValue(/C'est la fièvre/);
  await press(doctor, 'Signer');
  await expect(doctor.getByRole('dialog')).toContainText('Le diagnostic est vide.');
  await doctor.getByRole('dialog').getByRole('button', { name: 'Signer' }).click();
  await expect(doctor.getByText('Rapport signé : il est figé et versé au dossier.')).toBeVisible();
  await open(patient, '/notifications');
  await patient
    .getByRole('button', { name: /^Le rapport de votre téléconsultation est disponible/ })
    .first()
    .click();
  await patient.getByRole('button', { name: 'Rapport du médecin' }).first().click();
  await expect(patient.getByText(/C'est la fièvre/)).toBeVisible();
  await doctor.goBack();
  await expect(doctor).not.toHaveURL(/teleconsult/);
});

test('nobody agrees to a text she hasn’t seen; after a no they talk all the same, and nothing is written down', async ({
  phones,
  sandbox,
}) => {
  const [patient, doctor] = await signIn(phones);
  await open(doctor, today);
  await press(doctor, 'Oui');
  await open(patient, today);
  await patient.getByText('Lire le texte complet').click();
  await expect(patient.getByText('Version du texte : 2026-09')).toBeVisible();
  await decide(sandbox, 'set_consent_text', '2026-03');
  await press(patient, 'Oui');
  await expect(patient.getByText("Le texte d'information a changé")).toBeVisible();
  await open(patient, '/appointments');
  await open(patient, today);
  await patient.getByText('Lire le texte complet').click();
  await expect(patient.getByText('Version du texte : 2026-03')).toBeVisible();
  await press(patient, 'Non');
  await expect(without(patient)).toBeVisible();
  await expect(without(doctor)).toBeVisible();
  await press(doctor, 'Commencer la consultation');
  await press(doctor, 'Terminer la consultation');
  await expect(doctor.getByText("Le patient n'est pas venu ?")).toBeVisible();
  await press(doctor, 'Annuler');
  await expect(patient.getByText('Le médecin a commencé la consultation : rejoignez-le.')).toBeVisible();
  await press(patient, 'Rejoindre la consultation');
  for (const page of [patient, doctor]) await expectMore(page, 'loudness');
  await expectHeard(sandbox, []);

  await patient.goBack();
  await press(patient, 'Rester');
  await expectMore(patient, 'loudness');

  // Whatever he says to somebody else is for nobody else's ears.
  const nurse = newDevice(sandbox);
  await nurse.signIn('nurse@tuvela.test');
  await nurse.call('start_call', {
    p_conv: seedConversationId('DOCTOR NURSE'),
    p_type: 'AUDIO',
    p_client_call_id: crypto.randomUUID(),
  });
  await press(doctor, 'Répondre');
  await expect(patient.getByText("En attente de l'autre personne…")).toBeVisible();
  await press(doctor, 'Raccrocher');
  await press(doctor, 'Commencer la consultation');
  await expectMore(patient, 'loudness');
  await press(doctor, 'Terminer la consultation');
  await press(doctor, 'Terminer');
  await expect(patient.getByRole('button', { name: 'Voir les consultations' })).toBeVisible({
    timeout: 30_000,
  });
  await expect(patient.getByRole('button', { name: 'Raccrocher' })).toBeHidden();
});

test('a mother is called to her child’s consultation, and a child who doesn’t want to be written down isn’t', async ({
  phones,
  sandbox,
}) => {
  const [mother, doctor] = await signIn(phones);
  const call = newDevice(sandbox);
  await call.signIn('doctor@tuvela.test');
  const asked = { p_patient: seedId('patient Nathan'), p_mode: 'AUDIO', p_reason: null } as const;
  await expect(doctor.getByRole('button', { name: /Alertes de patients/ })).toBeVisible();
  const p_appt = await call.call('start_immediate_consultation', asked);
  // His home page begins with who is waiting for him.
  await doctor.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await press(doctor, /Téléconsultation maintenant/);

  await open(mother, '/notifications');
  await mother
    .getByRole('button', { name: /^Un médecin démarre une consultation pour Ilunga Nsimba Nathan/ })
    .click();
  const yes = (page: Page) => page.getByRole('button', { name: 'Oui' });
  for (const page of [mother, doctor]) {
    await expect(yes(page)).toBeDisabled();
    await page.getByRole('checkbox', { name: /J'ai informé l'enfant/ }).check();
  }
  await yes(mother).click();
  await expect(yes(doctor)).toBeDisabled();
  await doctor.getByRole('radio', { name: /Il n'est pas d'accord/ }).check();
  await yes(doctor).click();
  for (const page of [mother, doctor]) await expect(without(page)).toBeVisible();

  // He is called away: nobody waits for him in vain.
  const p_new_start = new Date(Date.now() + 86_400_000).toISOString();
  const later = { p_appt, p_new_start, p_mode: 'AUDIO', p_reason: 'Je suis au bloc' } as const;
  await call.call('propose_appointment_change', later);
  await mother.getByRole('button', { name: 'Voir mes rendez-vous' }).click({ timeout: 30_000 });
  await expect(mother.getByText('Acceptez-vous ?')).toBeVisible();
});

test('without a call service both are written down too, until one of them pauses it', async ({
  phones,
  sandbox,
}) => {
  await decide(sandbox, 'switch_call_service', 'Off');
  const [patient, doctor] = await signIn(phones);
  for (const page of [patient, doctor]) {
    await open(page, today);
    await press(page, 'Oui');
  }
  await press(patient, 'Rejoindre la consultation');
  await expect(patient.getByText("Le service d'appel vidéo n'est pas encore branché")).toBeVisible();
  await press(doctor, 'Commencer la consultation');
  await expect.poll(() => heardSince(0, sandbox), { timeout: 30_000 }).toEqual(both);

  await press(patient, 'Pause');
  await expect(doctor.getByRole('button', { name: 'Reprendre' })).toBeVisible();
  await expectHeard(sandbox, []);
  await press(doctor, 'Reprendre');
  await expectHeard(sandbox, both);

  await doctor.route('**/rpc/complete_appointment', (route) => route.abort());
  await press(doctor, 'Terminer la consultation');
  await press(doctor, 'Terminer');
  await expect(doctor.getByText('Connexion impossible')).toBeVisible();
  await expect(doctor).toHaveURL(/report$/);
});
