import type { Page } from '@playwright/test';
import type { EmergencyCategory, EmergencyStatus } from '../../contract/emergency';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice, signedInDevice } from '../../sandbox/test_client';
import { enterReachable } from '../connect/closed_phone';
import { openAccountElsewhere } from '../dossier/applicants';
import { press } from '../filling_in';
import {
  anotherPhone,
  bringSession,
  enter,
  expect,
  loseAnswer,
  open,
  signIn,
  test,
  unlock,
  untilCopied,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';
import { callForHelp, openEmergency, trigger } from './call_for_help';

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

const gombe = { latitude: -4.3033, longitude: 15.3105 };
const alerted = 'Des professionnels proches ont été alertés. Restez joignable.';

const refresh = (page: Page) => page.getByRole('button', { name: 'Actualiser' }).press('Enter');

/** Says that she is available, and waits until the backend knows. */
async function standBy(page: Page): Promise<void> {
  await open(page, '/pro/responder');
  const isAvailable = page.getByRole('switch', { name: 'Je suis disponible pour les urgences' });
  await isAvailable.check();
  await expect(isAvailable).toBeEnabled();
  await expect(isAvailable).toBeChecked();
}

/** A phone that isn't looked at. */
type Device = Awaited<ReturnType<typeof signedInDevice>>;

async function responderNearby(sandbox: Sandbox, account: string): Promise<Device> {
  const device = await signedInDevice(sandbox, account);
  const { latitude: p_lat, longitude: p_lon } = gombe;
  await device.call('set_responder_availability', {
    p_available: true,
    p_lat,
    p_lon,
    p_share_location: true,
  });
  return device;
}

/** The emergencies that a responder is asked to take. */
const offeredTo = async ({ call }: Device) =>
  (await call('professional_worklist')).flatMap(({ kind, item_id }) => (kind === 'EMERGENCY' ? item_id : []));

const raiseAlert = ({ call }: Device, p_category: EmergencyCategory) =>
  call('trigger_emergency', {
    p_client_event_id: crypto.randomUUID(),
    p_category,
    p_description: null,
    p_share_location: true,
    p_lat: gombe.latitude,
    p_lon: gombe.longitude,
    p_for_self: true,
  });

test('somebody in danger presses a button, the first responder comes, and the dispatcher sees it', async ({
  page: patient,
  context,
  sandbox,
  browser,
}) => {
  const phoneOf = async (account: string, latitude: number) => {
    const phone = await anotherPhone(browser, sandbox);
    await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
    await phone.setGeolocation({ ...gombe, latitude });
    const page = await phone.newPage();
    await enter(page, account);
    return page;
  };
  await context.setGeolocation(gombe);
  const nurse = await phoneOf('nurse', gombe.latitude + 0.02);
  const paramedic = await phoneOf('paramedic', gombe.latitude - 0.03);
  const dispatcher = await phoneOf('doctor', gombe.latitude);
  await enter(patient, 'patient');
  await standBy(nurse);
  await standBy(paramedic);

  await callForHelp(patient);
  await expect(patient.getByText(alerted)).toBeVisible();
  await expect(patient.getByRole('link', { name: /^Appeler le .+112$/ })).toHaveAttribute('href', /^tel:/);

  await open(dispatcher, '/pro/regulation');
  const onBoard = dispatcher.getByRole('button', { name: /^MEDICAL · OPEN/ });
  await expect(onBoard).toContainText('CD-KN-GOM · vague 1 · 5 km · 2 alertés, 0 refus');
  await expect(onBoard).toContainText('Malaise / maladie · Sans répondant · Gombe, Kinshasa');
  await onBoard.click();
  await dispatcher.getByRole('textbox', { name: 'Note de régulation' }).fill('Famille');
  await expect(dispatcher.getByRole('button', { name: /^Clore/ })).toBeDisabled();
  await dispatcher.route('**/rpc/regulator_note', (route) => route.abort(), { times: 1 });
  await press(dispatcher, 'Ajouter la note');
  await expect(dispatcher.getByRole('alert')).toContainText('Connexion impossible');
  await press(dispatcher, 'Ajouter la note');
  await expect(dispatcher.getByText('1 note')).toBeVisible();
  // The next one arrives, but its answer doesn't.
  await onBoard.click();
  await dispatcher.getByRole('textbox', { name: 'Note de régulation' }).fill('Portail bleu');
  await dispatcher.route('**/rpc/regulator_note', loseAnswer, { times: 1 });
  await press(dispatcher, 'Ajouter la note');
  await expect(dispatcher.getByRole('alert')).toContainText('Connexion impossible');
  await press(dispatcher, 'Ajouter la note');
  await expect(dispatcher.getByRole('alert')).toContainText('sans doute la vôtre');
  await dispatcher.goBack();
  await expect(dispatcher.getByText('2 notes')).toBeVisible();
  // With other words it is another note, whatever has become of the first.
  await onBoard.click();
  await dispatcher.getByRole('textbox', { name: 'Note de régulation' }).fill('Rue barrée');
  await dispatcher.route('**/rpc/regulator_note', loseAnswer, { times: 1 });
  await press(dispatcher, 'Ajouter la note');
  await expect(dispatcher.getByRole('alert')).toContainText('Connexion impossible');
  await dispatcher
    .getByRole('textbox', { name: 'Note de régulation' })
    .fill('Rue barrée : passez par le marché');
  await press(dispatcher, 'Ajouter la note');
  await expect(dispatcher.getByText('4 notes')).toBeVisible();

  // The nurse looks at her phone and touches nothing.
  await refresh(paramedic);
  await expect(nurse.getByText('Urgence MEDICAL à 2.2 km')).toBeVisible();
  await expect(paramedic.getByText('Urgence MEDICAL à 3.3 km')).toBeVisible();
  // The paramedic hasn't heard yet that somebody else was quicker.
  await paramedic.route('**/rpc/professional_worklist', (route) => route.abort());
  await press(nurse, 'Je prends en charge');
  await expect(nurse.getByText('Vous êtes le premier répondant.')).toBeVisible();
  await press(paramedic, 'Je prends en charge');
  await expect(paramedic.getByText('Déjà prise en charge par un autre répondant. Merci.')).toBeVisible();
  await paramedic.unroute('**/rpc/professional_worklist');
  await refresh(paramedic);
  await expect(paramedic.getByText('Aucune urgence en attente.')).toBeVisible();

  // The patient writes to who is coming, and a notification brings her back to the page that is still open.
  await expect(patient.getByText(/^Un professionnel a pris en charge votre urgence/)).toBeVisible();
  await press(patient, 'Écrire ou appeler');
  await expect(patient.getByText('Ngalula Mbuyi Béatrice')).toBeVisible();
  // Her phone has told where she is, once.
  await press(nurse, 'Écrire ou appeler');
  const onMap = nurse.getByRole('link', { name: 'Voir sur la carte' });
  await expect(onMap).toHaveAttribute('href', /-4\.3033.+15\.3105/);
  await nurse.goBack();

  await expect(nurse.getByText('Nsimba Makiese Grâce · ACCEPTED')).toBeVisible();
  await expect(nurse.getByText(/Allergies connues.*Pénicilline/)).toBeVisible();
  await press(nurse, 'En route');
  await expect(nurse.getByText(/· EN_ROUTE$/)).toBeVisible();
  await press(nurse, 'Sur place');
  await press(nurse, 'Remettre à une structure');
  await nurse
    .getByRole('button', { name: /^Hôpital Elikya — Urgences : 4 lit\(s\) libre\(s\) déclaré\(s\)/ })
    .click();
  await expect(nurse.getByRole('heading', { name: 'Remettre à Hôpital Elikya ?' })).toBeVisible();
  await nurse.route('**/rpc/update_emergency_status', (route) => route.abort(), { times: 1 });
  await press(nurse, 'Remettre');
  await expect(nurse.getByRole('alert')).toContainText('Connexion impossible');
  await press(nurse, 'Remettre');
  await expect(nurse.getByText('Aucune urgence en attente.')).toBeVisible();
  // The hospital has no bed left after all, and then finds one.
  const ward = await signedInDevice(sandbox, 'florence');
  const brought = (await ward.call('professional_worklist')).find(
    ({ kind, severity }) => kind === 'TRANSFER_REQUEST' && severity === 'CRITICAL',
  );
  await ward.call('decide_transfer', {
    p_transfer: brought?.item_id ?? '',
    p_accept: false,
    p_department: null,
    p_note: 'Plus de lit',
  });
  await refresh(nurse);
  await expect(nurse.getByText(/^Hôpital Elikya n'a pas admis/)).toBeVisible();
  await press(nurse, 'Remettre à une structure');
  await nurse.getByRole('button', { name: /^Hôpital Elikya — Urgences/ }).click();
  await press(nurse, 'Remettre');
  await expect(nurse.getByText('Aucune urgence en attente.')).toBeVisible();

  await patient.goBack();
  await expect(patient.getByText('Vous avez été confié(e) à une structure de soins.')).toBeVisible();
  await press(patient, 'Écrire ou appeler');
  await expect(patient.getByText('Prise en charge confiée à : Hôpital Elikya.').last()).toBeVisible();
  await patient.goBack();
  await expect(patient.getByRole('button', { name: "Annuler l'urgence" })).toBeHidden();
  await refresh(dispatcher);
  await expect(dispatcher.getByText('Aucune urgence ouverte ou en cours.')).toBeVisible();

  // Whoever is on her way reads that she isn't needed any more.
  const other = await signedInDevice(sandbox, 'patient');
  const { event_id } = await raiseAlert(other, 'TRAUMA');
  await press(nurse, 'Je prends en charge');
  await expect(nurse.getByText(/· ACCEPTED$/)).toBeVisible();
  await nurse.route('**/emergency_events?*', (route) => route.abort(), { times: 1 });
  await other.call('update_emergency_status', { p_event: event_id, p_status: 'CANCELLED', p_note: null });
  const cancelled = nurse.getByText(/elle ne vous attend plus/);
  await expect(cancelled).toBeVisible({ timeout: 20_000 });
  // The phone may have closed the page while she was on her way.
  await nurse.reload();
  await unlock(nurse);
  await expect(cancelled).toBeVisible();
  await press(nurse, "J'ai compris");
  await expect(cancelled).toBeHidden();

  // Nobody takes two without being asked, and whoever can't go on says so before it ends.
  await patient.reload();
  await unlock(patient);
  await press(patient, 'Nouvelle alerte');
  await patient.getByRole('switch', { name: 'Partager ma position' }).uncheck();
  await trigger(patient);
  await press(nurse, 'Je prends en charge');
  await expect(nurse.getByText(/· ACCEPTED$/)).toBeVisible();
  await press(patient, 'Écrire où je suis');
  await patient.getByRole('dialog').getByRole('textbox').fill('Avenue Kasa-Vubu 12');
  await press(patient, 'Envoyer');
  await expect(patient.getByRole('button', { name: 'Écrire où je suis' })).toBeHidden();
  await open(patient, '/');
  await press(nurse, 'Écrire ou appeler');
  await expect(nurse.getByText('Avenue Kasa-Vubu 12')).toBeVisible();
  await nurse.goBack();
  await raiseAlert(other, 'TRAUMA');
  await press(nurse, 'Je prends en charge');
  await expect(nurse.getByRole('dialog')).toContainText('Nsimba Makiese Grâce');
  await press(nurse, 'Annuler');
  await press(nurse, 'Je ne peux plus venir');
  await nurse.route('**/rpc/send_message', (route) => route.abort(), { times: 1 });
  await press(nurse, 'Envoyer et clôturer');
  await expect(nurse.getByRole('alert')).toContainText('Connexion impossible');
  await press(nurse, 'Envoyer et clôturer');
  await expect(nurse.getByText(/· ACCEPTED$/)).toBeHidden();
  await patient.getByRole('button', { name: /^Votre dernière urgence/ }).click({ timeout: 20_000 });
  await expect(patient.getByText(/^Si personne n'est auprès de vous/)).toBeVisible();
  expect(await other.call('my_inbox')).toContainEqual(
    expect.objectContaining({ context: 'EMERGENCY', unread: 1 }),
  );
});

test.describe('a phone that lets nothing through', () => {
  test.use({ permissions: [] });

  test('alerts for somebody whom nobody has verified, and hardly waits for her position', async ({
    page,
    sandbox,
    browser,
  }) => {
    const told = { account_kind: 'PATIENT', full_name: 'Mbuyi Kalonji' };
    await openAccountElsewhere(sandbox, 'new@tuvela.test', told);
    await signIn(page, 'new');
    await unlock(page);
    await expect(page.getByRole('heading', { name: 'Autorisations obligatoires' })).toBeVisible();
    await callForHelp(page);
    await expect(page.getByText(/^Aucun répondant inscrit n'est disponible tout près/)).toBeVisible();

    await decide(sandbox, 'widen_emergency', 'MEDICAL');
    const phone = await anotherPhone(browser, sandbox);
    await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
    const dispatcher = await phone.newPage();
    await enter(dispatcher, 'doctor');
    await press(dispatcher, /Urgences sans répondant/);
    await expect(dispatcher.getByRole('button', { name: /zones épuisées/ })).toBeVisible();
  });
});

test('a man who names a birth calls for the mother, also where the phone starts there', async ({ page }) => {
  await enter(page, 'paramedic');
  await open(page, '/emergency');
  await page.reload();
  await unlock(page);
  const isForMe = page.getByRole('switch', { name: "C'est pour moi" });
  await expect(isForMe).toBeChecked();
  await page.getByRole('radio', { name: 'Grossesse / accouchement' }).check();
  await expect(isForMe).not.toBeChecked();
  await page.getByRole('radio', { name: 'Respiration' }).check();
  await expect(isForMe).not.toBeChecked();
});

test('whoever looks up a missed call finds her alert again below it', async ({ page, sandbox }) => {
  await enterReachable(page, 'patient');
  await callForHelp(page);
  const cancel = page.getByRole('button', { name: "Annuler l'urgence" });
  await cancel.waitFor();
  const doctor = newDevice(sandbox);
  await doctor.signIn('doctor@tuvela.test');
  const { call_id } = await doctor.call('start_call', {
    p_conv: seedConversationId('PATIENT DOCTOR'),
    p_type: 'AUDIO',
    p_client_call_id: crypto.randomUUID(),
  });
  await expect(page).toHaveURL(/call/);
  await doctor.call('end_call', { p_call: call_id ?? '' });
  await page.getByRole('status').getByRole('button', { name: 'Ouvrir' }).click();
  await expect(page).toHaveURL(/notifications$/);
  await page.goBack();
  await expect(cancel).toBeVisible();
  // Whoever has left its page reads at home that it goes on.
  await page.goBack();
  await page.getByRole('button', { name: /^Votre urgence est en cours/ }).click();
  await cancel.click();
  await page.getByRole('dialog').getByRole('button', { name: "Annuler l'urgence" }).click();
  await expect(page.getByText('Urgence annulée.')).toBeVisible();
  // Without an answer nobody says that it still goes on.
  await page.route('**/emergency_events*', (route) => route.abort());
  await open(page, '/');
  await page.getByRole('heading', { name: 'Mes services' }).waitFor();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('button', { name: /^Votre dernière urgence/ })).toBeVisible();
});

test('the news that somebody comes lead back to the alert, and open no second one', async ({
  page,
  sandbox,
}) => {
  const nurse = await responderNearby(sandbox, 'nurse');
  await enterReachable(page, 'patient');
  await callForHelp(page);
  await page.getByRole('button', { name: "Annuler l'urgence" }).waitFor();
  const [p_event = ''] = await offeredTo(nurse);
  const report = (p_status: EmergencyStatus) =>
    nurse.call('update_emergency_status', { p_event, p_status, p_note: null });
  await nurse.call('accept_emergency', { p_event });
  await expect(page.getByRole('heading', { name: /^Un professionnel a pris en charge/ })).toBeVisible();
  const banner = page.getByRole('status').getByRole('button', { name: 'Ouvrir' });
  // Over the buttons that call for help it tells nothing new, and would go by itself after a while.
  expect(await banner.count()).toBe(0);
  await press(page, 'Écrire ou appeler');
  await expect(page).toHaveURL(/connect/);
  await report('EN_ROUTE');
  await banner.click();
  await expect(page).toHaveURL(/emergency$/);
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Votre urgence est en cours/ })).toBeVisible();

  await open(page, '/profile');
  await press(page, 'Se déconnecter');
  await expect(page.getByRole('dialog')).toContainText('Votre urgence est en cours');
  await press(page, 'Annuler');
  await report('ON_SITE');
  await report('CLOSED');
  await press(page, 'Se déconnecter');
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
});

test('where she was in her last emergency is never sent as where she is now', async ({ page, sandbox }) => {
  const nurse = await responderNearby(sandbox, 'nurse');
  await enterReachable(page, 'patient');
  await openEmergency(page);
  const place = page.getByRole('dialog').getByRole('textbox');
  const callUntilTaken = async () => {
    await page.getByRole('switch', { name: 'Partager ma position' }).uncheck();
    await trigger(page);
    await page.getByRole('button', { name: "Annuler l'urgence" }).waitFor();
    const [p_event = ''] = await offeredTo(nurse);
    await nurse.call('accept_emergency', { p_event });
    await press(page, 'Écrire où je suis');
    await expect(place).toHaveValue('');
    return p_event;
  };
  const p_event = await callUntilTaken();
  await place.fill('Avenue Kasa-Vubu 12');
  await untilWritten(page, 'Avenue Kasa-Vubu 12');
  await page.reload();
  await unlock(page);
  for (const p_status of ['EN_ROUTE', 'ON_SITE', 'CLOSED'] as const)
    await nurse.call('update_emergency_status', { p_event, p_status, p_note: null });
  await press(page, 'Nouvelle alerte');
  await callUntilTaken();
});

test('an emergency that somebody can’t take keeps its place, and no other one comes under her finger', async ({
  page: nurse,
  context,
  sandbox,
}) => {
  await context.setGeolocation(gombe);
  await enter(nurse, 'nurse');
  await standBy(nurse);
  for (const account of ['therese', 'patient']) {
    await raiseAlert(await signedInDevice(sandbox, account), 'MEDICAL');
  }
  await refresh(nurse);
  const decline = nurse.getByRole('button', { name: 'Je ne peux pas' });
  await expect(decline).toHaveCount(2);
  const place = await decline.first().boundingBox();
  await decline.first().click();
  await expect(nurse.getByText('Vous avez dit que vous ne pouviez pas y aller.')).toBeVisible();
  await nurse.mouse.click((place?.x ?? 0) + 20, (place?.y ?? 0) + 20);
  await refresh(nurse);
  await expect(decline).toHaveCount(1);

  // On her way to the other one the network ends, and the phone has closed the page meanwhile.
  await press(nurse, 'Je prends en charge');
  const allergies = nurse.getByText(/Allergies connues.*Pénicilline/);
  await expect(allergies).toBeVisible();
  await untilOpensOffline(nurse);
  await untilCopied(nurse, 'Pénicilline', 'ACCEPTED');
  await context.setOffline(true);
  await nurse.reload();
  await unlock(nurse);
  await expect(nurse.getByText('Nsimba Makiese Grâce · ACCEPTED')).toBeVisible();
  await expect(allergies).toBeVisible();
  await open(nurse, '/');
  await press(nurse, /Urgence dont vous vous occupez/);
  await expect(allergies).toBeVisible();
});

test('a responder finds somebody whose phone has died, and nobody forgets whom or what she has set going', async ({
  page: patient,
  sandbox,
  browser,
}) => {
  // From here on that phone is silent.
  const dead = await signedInDevice(sandbox, 'therese');
  const phone = await anotherPhone(browser, sandbox);
  await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  await phone.setGeolocation(gombe);
  const nurse = await phone.newPage();
  await enter(nurse, 'nurse');
  await standBy(nurse);
  await raiseAlert(dead, 'TRAUMA');
  await refresh(nurse);
  await press(nurse, 'Je prends en charge');
  await press(nurse, 'Écrire ou appeler');
  await expect(nurse.getByRole('link', { name: 'Voir sur la carte' })).toHaveAttribute('href', /-4\.3033/);
  await nurse.goBack();
  await press(nurse, 'Sur place');
  await press(nurse, 'Demander une ambulance');
  await nurse.getByLabel(/^Lieu de prise en charge/).fill('Avenue Kasa-Vubu 12');
  await nurse.getByLabel(/^Destination/).fill('Hôpital Elikya');
  await press(nurse, 'Envoyer la demande');
  await expect(nurse.getByText(/^Ambulance demandée/)).toBeVisible();
  await press(nurse, 'Clôturer');
  await expect(nurse.getByRole('dialog')).toContainText("L'ambulance que vous avez demandée continue");
  await press(nurse, 'Annuler');
  await open(nurse, '/profile');
  await press(nurse, 'Se déconnecter');
  await expect(nurse.getByRole('dialog')).toContainText("Quelqu'un vous attend pour une urgence");

  // On another phone of hers the way leads to who comes, and the form stays.
  await bringSession(patient, 'therese');
  await press(patient, 'Continuer ici');
  await unlock(patient);
  await openEmergency(patient);
  await expect(patient.getByRole('button', { name: "Déclencher l'urgence" })).toBeVisible();
  await press(patient, /^Une urgence est déjà en cours/);
  await press(patient, 'Écrire ou appeler');
  await expect(patient.getByText('Ngalula Mbuyi Béatrice', { exact: true })).toBeVisible();
});

test('an accident with two victims: each gets a responder, who reads where to go, and both stay in sight', async ({
  page,
  context,
  sandbox,
}) => {
  await context.setGeolocation(gombe);
  const responders = await Promise.all(['nurse', 'paramedic'].map((name) => responderNearby(sandbox, name)));
  await enter(page, 'patient');
  for (const [before, victim] of ['Accident / blessure', 'Enfant'].entries()) {
    await openEmergency(page);
    // It comes on top within an instant: nobody is as quick as to miss what she presses.
    await expect(page.getByRole('button', { name: 'Suivre cette urgence' })).toHaveCount(before);
    await page.getByRole('radio', { name: victim }).check({ force: true });
    await trigger(page);
    await page.getByRole('button', { name: "Annuler l'urgence" }).waitFor();
    await page.goBack();
  }
  await expect(page.getByRole('button', { name: /^Votre urgence est en cours/ })).toHaveCount(2, {
    timeout: 20_000,
  });
  await openEmergency(page);
  for (const [place, responder] of responders.entries()) {
    const offered = await offeredTo(responder);
    expect(offered).toHaveLength(2 - place);
    await responder.call('accept_emergency', { p_event: offered[0] ?? '' });
  }
  for (const { call } of responders) {
    await expect
      .poll(() => call('my_inbox'), { timeout: 30_000 })
      .toContainEqual(expect.objectContaining({ context: 'EMERGENCY', last_message_at: expect.any(String) }));
  }
  await expect(page.getByText(/^Un professionnel a pris en charge/)).toHaveCount(2);
});
