import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import type { Sandbox } from '../../sandbox/server';
import { signedInDevice } from '../../sandbox/test_client';
import { button, press } from '../filling_in';
import {
  anotherPhone,
  enter,
  expect,
  goOnLater,
  loseAnswer,
  open,
  test,
  unlock,
  untilForgotten,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

const notSent = 'Pas envoyé : connexion impossible';
const status = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function chooseView(page: Page, label: string): Promise<void> {
  await page.getByLabel('Vue').selectOption({ label });
}

/** What another dispatcher of the service sees, and her phone. */
async function boardOf(sandbox: Sandbox) {
  const colleague = await signedInDevice(sandbox, 'ambulance');
  const board = await colleague.call('transport_board', { p_org: seedId('organisation AMBULANCE') });
  return { ...board, colleague };
}

test('an ambulance is asked for, comes, and loses nothing that its crew reports without a signal', async ({
  page: crew,
  context,
  sandbox,
  browser,
}) => {
  const phoneOf = async (account: string) => {
    const phone = await anotherPhone(browser, sandbox);
    await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
    const page = await phone.newPage();
    await enter(page, account);
    await open(page, '/transport');
    return page;
  };
  const requester = await phoneOf('doctor');
  const dispatcher = await phoneOf('ambulance');
  await enter(crew, 'paramedic');
  await open(crew, '/transport');

  // The request arrives, but nobody hears of it; the second try finds it.
  await press(requester, 'Demande de transport');
  await press(requester, 'Envoyer la demande');
  await expect(requester.getByText(/^Service, lieu de prise en charge, destination et motif/)).toBeVisible();
  await requester.getByLabel(/^Lieu de prise en charge/).fill('Marché central');
  await requester.getByLabel(/^Destination/).fill('Hôpital Elikya');
  await requester.getByLabel(/^Motif/).fill('Malaise');
  await requester.getByLabel(/^Informations disponibles/).fill('Femme âgée, vêtue de bleu');
  await requester.route('**/rpc/request_transport', loseAnswer, { times: 1 });
  await press(requester, 'Envoyer la demande');
  await expect(requester.getByRole('alert')).toContainText(notSent);
  await press(requester, 'Envoyer la demande');
  const asked = requester.getByRole('button', { name: /Malaise/ });
  await expect(asked).toHaveCount(1);

  await dispatcher.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await dispatcher.getByRole('button', { name: /Demande reçue • Urgente.*Malaise/s }).click();
  // A colleague sends somebody else while the dispatcher chooses: he reads of it before he overwrites it.
  await press(dispatcher, 'Affecter véhicule et équipage');
  await dispatcher.getByRole('checkbox', { name: 'Kambale Muhindo Josué' }).check();
  const { missions, vehicles, colleague } = await boardOf(sandbox);
  await colleague.call('assign_transport', {
    p_mission: missions?.find(({ reason }) => reason === 'Malaise')?.id ?? '',
    p_vehicle: vehicles?.findLast((vehicle) => vehicle.status === 'AVAILABLE')?.id ?? '',
    p_crew: [],
    p_note: null,
  });
  await press(dispatcher, 'Affecter');
  await expect(dispatcher.getByRole('alert')).toContainText('a affecté entre-temps');
  await press(dispatcher, 'Affecter');
  await expect(status(dispatcher, 'Mission affectée')).toBeVisible();

  await chooseView(crew, 'Mes missions et mes demandes');
  await crew.getByRole('button', { name: /Mission affectée.*Malaise/s }).click();
  await expect(status(crew, 'Mission affectée')).toBeVisible();
  await untilOpensOffline(crew);
  await context.setOffline(true);
  await press(crew, '→ Équipe en route');
  await expect(crew.getByRole('alert')).toContainText(notSent);
  // The phone has closed the page meanwhile: its crew still finds where to go.
  await crew.reload();
  await unlock(crew);
  await expect(crew.getByText('Prise en charge : Marché central')).toBeVisible();
  await context.setOffline(false);
  await chooseView(crew, 'Mes missions et mes demandes');
  await crew.getByRole('button', { name: /Mission affectée.*Malaise/s }).click();
  await press(crew, '→ Équipe en route');
  await expect(status(crew, 'Équipe en route')).toBeVisible();
  // The step arrives without an answer; pressing again doesn't go one further.
  await crew.route('**/rpc/set_transport_status', loseAnswer, { times: 1 });
  await press(crew, '→ Arrivée sur place');
  await expect(crew.getByRole('alert')).toContainText(notSent);
  // Where the page has read meanwhile what has become of it, there is nothing left to press.
  await button(crew, '→ Arrivée sur place')
    .click({ timeout: 3_000 })
    .catch(() => {});
  await expect(status(crew, 'Arrivée sur place')).toBeVisible();
  await crew.getByRole('button', { name: '→ Patient pris en charge' }).dblclick();
  await expect(status(crew, 'Patient pris en charge')).toBeVisible();

  await press(crew, 'Fiche de prise en charge');
  await crew.getByLabel('TA sys (mmHg)').fill('12a');
  await crew.getByLabel(/^Température/).fill('37,5');
  await press(crew, 'Enregistrer');
  await expect(crew.getByText(/^Écrivez un nombre/)).toBeVisible();
  await crew.getByLabel('TA sys (mmHg)').fill('120');
  await crew.getByLabel('Note').fill('Consciente');
  await context.setOffline(true);
  await press(crew, 'Enregistrer');
  await expect(crew.getByRole('alert')).toContainText(notSent);
  await context.setOffline(false);
  // The battery is empty before the signal is back.
  await untilWritten(crew, 'Consciente');
  await crew.reload();
  await unlock(crew);
  await chooseView(crew, 'Mes missions et mes demandes');
  await crew.getByRole('button', { name: /Patient pris en charge.*Malaise/s }).click();
  await crew.getByText('Pas encore enregistré').click();
  await expect(crew.getByLabel('Note')).toHaveValue('Consciente');
  await crew.route('**/rpc/add_prehospital_record', loseAnswer, { times: 1 });
  await press(crew, 'Enregistrer');
  await expect(crew.getByRole('alert')).toContainText(notSent);
  await press(crew, 'Enregistrer');
  await expect(crew.getByText('bp_systolic 120, temperature 37.5')).toHaveCount(1);
  await expect(crew.getByText('TA sys (mmHg) : 120, Température (°C) : 37.5')).toHaveCount(1);
  // It stands under the hour of its arrival, and says itself when it was.
  await expect(crew.getByText(/Observé à \d\d:\d\d\. Consciente/)).toBeVisible();

  await press(crew, '→ Transport en cours');
  await press(crew, "→ Patient remis à l'établissement");
  const note = crew.getByLabel(/^Informations transmises/);
  await note.fill('Remise à la Dre Mukendi');
  await context.setOffline(true);
  await press(crew, 'OK');
  await expect(crew.getByRole('alert')).toContainText(notSent);
  await expect(note).toHaveValue('Remise à la Dre Mukendi');
  await context.setOffline(false);
  await press(crew, 'OK');
  await expect(
    crew.getByText(/Transmission\s:\sPatient remis à \d\d:\d\d\. Remise à la Dre Mukendi/),
  ).toBeVisible();
  await press(crew, 'Retour');
  await dispatcher.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await press(dispatcher, '→ Mission terminée');
  await expect(status(dispatcher, 'Mission terminée')).toBeVisible();
  await crew.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await crew.getByRole('button', { name: /Mission terminée.*Malaise/s }).click();
  await expect(status(crew, 'Mission terminée')).toBeVisible();
  await expect(crew.getByRole('button', { name: /^→|Annuler/ })).toHaveCount(0);
  // Once it is over, her phone holds nothing of the patient any more.
  await untilForgotten(crew, 'Marché central');
  await context.setOffline(true);
  await crew.reload();
  await unlock(crew);
  await expect(crew.getByRole('alert')).toContainText('Connexion impossible');
  await expect(crew.getByText('Prise en charge : Marché central')).toBeHidden();

  // Whoever has asked for it reads everything and changes nothing.
  await asked.click();
  await expect(
    requester.getByText(/Transmission\s:\sPatient remis à \d\d:\d\d\. Remise à la Dre Mukendi/),
  ).toBeVisible();
  await expect(requester.getByRole('button', { name: 'Fiche de prise en charge' })).toHaveCount(0);
});

test('the next patient gets an ambulance of her own, though nobody heard of the last one', async ({
  page,
}) => {
  await enter(page, 'doctor');
  await open(page, '/transport');
  const ask = async (reason: string) => {
    await press(page, 'Demande de transport');
    await expect(page.getByLabel(/^Motif/)).toHaveValue('');
    await page.getByLabel(/^Lieu de prise en charge/).fill('Marché central');
    await page.getByLabel(/^Destination/).fill('Hôpital Elikya');
    await page.getByLabel(/^Motif/).fill(reason);
    await press(page, 'Envoyer la demande');
  };
  await page.route('**/rpc/request_transport', loseAnswer, { times: 1 });
  await ask('Malaise');
  await expect(page.getByRole('alert')).toContainText(notSent);
  await goOnLater(page, 16 * 60_000);
  await ask('Brûlure');
  for (const reason of [/Malaise/, /Brûlure/])
    await expect(page.getByRole('button', { name: reason })).toHaveCount(1);
});

test('an ambulance service adds a vehicle once, and says why it cancels', async ({
  page,
  context,
  sandbox,
}) => {
  await enter(page, 'ambulance');
  await open(page, '/transport');
  await press(page, 'Ajouter');
  await page.getByLabel(/^Immatriculation/).fill('2040 AE 01');
  await page.route('**/rpc/save_vehicle', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText(notSent);
  await press(page, 'Enregistrer');
  await expect(page.getByRole('button', { name: '2040 AE 01 • disponible' })).toHaveCount(1);

  // It leaves while somebody corrects its name: whoever looks for a vehicle must not find it free.
  await press(page, '2040 AE 01 • disponible');
  await page.getByLabel('Nom').fill('Nguvu 4');
  const { vehicles, missions, colleague } = await boardOf(sandbox);
  await colleague.call('assign_transport', {
    p_mission: missions?.find(({ reason }) => reason === 'Séance de dialyse')?.id ?? '',
    p_vehicle: vehicles?.find(({ plate }) => plate === '2040 AE 01')?.id ?? '',
    p_crew: [],
    p_note: null,
  });
  await press(page, 'Enregistrer');
  await press(page, '2040 AE 01 • en mission');
  await expect(page.getByLabel('Nom')).toHaveValue('Nguvu 4');
  await press(page, 'Annuler');

  await page.getByRole('button', { name: /Séance de dialyse/ }).click();
  await press(page, 'Annuler la mission');
  const reason = page.getByLabel(/^Motif/);
  await reason.fill('x');
  await expect(page.getByRole('button', { name: 'OK' })).toBeDisabled();
  await reason.fill('Patient déjà transporté');
  await context.setOffline(true);
  await press(page, 'OK');
  await expect(page.getByRole('alert')).toContainText(notSent);
  await context.setOffline(false);
  await press(page, 'OK');
  await expect(page.getByText("Motif d'annulation : Patient déjà transporté")).toBeVisible();
  await expect(page.getByRole('button', { name: 'Fiche de prise en charge' })).toHaveCount(0);
});

test('whoever works for two ambulance services is led to the one that has to send somebody', async ({
  page,
  sandbox,
}) => {
  const doctor = await signedInDevice(sandbox, 'doctor');
  const services = await doctor.call('transport_services');
  await doctor.call('request_transport', {
    p: {
      service_org_id: services?.find(({ name }) => name === 'Ambulances Lisungi')?.id ?? '',
      patient_id: null,
      patient_info: '',
      pickup_address: 'Marché central',
      destination_text: 'Hôpital Elikya',
      reason: 'Fracture ouverte',
      priority: 'URGENT',
      priority_basis: '',
    },
  });
  await enter(page, 'alain');
  await open(page, '/notifications');
  await press(page, /^Transport demandé/);
  await expect(page.getByRole('button', { name: /Fracture ouverte/ })).toBeVisible();
  await page.getByLabel('Vue').selectOption('Service : Ambulances Nguvu');
  await expect(page.getByRole('button', { name: /Séance de dialyse/ })).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('button', { name: /Séance de dialyse/ })).toBeVisible();
});

test('whoever runs an ambulance service without an account of its own confirms who drives for it', async ({
  page,
  sandbox,
}) => {
  const paramedic = await signedInDevice(sandbox, 'paramedic');
  const [service] = await paramedic.call('search_organizations', { p_query: 'Lisungi' });
  const request = { p_org: service?.org_id ?? '', p_service: null, p_function: 'Ambulancier' };
  await paramedic.call('declare_affiliation', request);
  await enter(page, 'alain');
  await expect(page.getByRole('button', { name: /Personnel à confirmer/ })).toBeVisible();
  await open(page, '/notifications');
  await press(page, /^Un professionnel dit travailler chez vous/);
  await press(page, 'Accepter');
  await expect(page.getByText(/^Ambulancier · Confirmé/)).toBeVisible();
  expect(await paramedic.call('my_transport_orgs')).toHaveLength(2);
});

test('each round that is written down without a signal keeps a form of its own, and arrives', async ({
  page: crew,
  context,
}) => {
  await enter(crew, 'paramedic');
  await open(crew, '/transport');
  await chooseView(crew, 'Mes missions et mes demandes');
  await crew
    .getByRole('button', { name: /Mission affectée/ })
    .first()
    .click();
  await button(crew, 'Fiche de prise en charge').waitFor();
  await untilOpensOffline(crew);
  await context.setOffline(true);
  for (const note of ['Somnolente', 'Consciente']) {
    await press(crew, 'Fiche de prise en charge');
    await expect(crew.getByLabel('Note')).toHaveValue('');
    await crew.getByLabel('Note').fill(note);
    await press(crew, 'Enregistrer');
    await expect(crew.getByRole('alert')).toContainText(notSent);
    await press(crew, 'Annuler');
    await press(crew, 'Garder');
    await expect(crew.getByRole('dialog')).toHaveCount(0);
  }
  await context.setOffline(false);
  for (const note of ['Somnolente', 'Consciente']) {
    await crew.getByText('Pas encore enregistré').first().click();
    await press(crew, 'Enregistrer');
    await expect(crew.getByText(new RegExp(`^Observé.*${note}$`))).toBeVisible();
  }
  await expect(crew.getByText('Pas encore enregistré')).toBeHidden();
});
