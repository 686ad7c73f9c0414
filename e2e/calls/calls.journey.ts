import type { Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { totpCode } from '../../sandbox/engine/auth/totp';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { test as base, enter, expect, loseAnswer, open } from '../tuvela';
import { closePhone, expectMore, expectNoMore, openPhone } from './call_media';

const staff = seedConversationId('DOCTOR NURSE');

/** The phones of the two who call each other, the doctor's in the conversation with the nurse. */
const test = base.extend<{ doctor: Page; nurse: Page }>({
  doctor: async ({ sandbox }, use) => {
    const phone = await openPhone(sandbox.url);
    const page = await phone.newPage();
    await enter(page, 'doctor');
    await open(page, `/connect/${staff}`);
    await use(page);
    await closePhone(phone);
  },
  nurse: async ({ sandbox }, use) => {
    const phone = await openPhone(sandbox.url);
    const page = await phone.newPage();
    await enter(page, 'nurse');
    await use(page);
    await closePhone(phone);
  },
});

// Two phones each time, on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text, { exact: true }).filter({ visible: true })).toBeVisible();
const answer = (page: Page) => page.getByRole('button', { name: 'Répondre', exact: true });
const rings = (page: Page) => expect(answer(page)).toBeVisible();
const ringsNoMore = (page: Page) => expect(answer(page)).toBeHidden();
const locked = (page: Page) => page.getByRole('heading', { name: 'Tuvela est verrouillé' });

/** Somebody on a phone of her own, as the backend sees it. */
async function elsewhere(sandbox: Sandbox, account: string) {
  const device = newDevice(sandbox);
  await device.signIn(`${account}@tuvela.test`);
  return device;
}

/** Milliseconds from the tap on "Répondre" to the first picture of the other one. */
const answerAndSee = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const buttons = [...document.querySelectorAll('button')];
    buttons.find((button) => button.checkVisibility() && button.textContent === 'Répondre')?.click();
    const tapped = performance.now();
    for (;;) {
      await new Promise(requestAnimationFrame);
      const picture = document.querySelector<HTMLVideoElement>('video[aria-label^="Image de l"]');
      if (picture && picture.readyState >= 2 && picture.videoWidth > 0) return performance.now() - tapped;
    }
  });

const ongoing = (page: Page) =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.getRegistration();
    const shown = (await registration?.getNotifications({ tag: 'ongoing-call' })) ?? [];
    return shown.map(({ title, body }) => `${title}: ${body}`);
  });

test('a call is answered, both see and hear each other, and one hangs up', async ({ doctor, nurse }) => {
  await press(doctor, 'Appel vidéo');
  await says(doctor, 'Ça sonne…');
  await rings(nurse);
  const description = `${Math.round(await answerAndSee(nurse))} ms`;
  test.info().annotations.push({ type: 'from the answer to the first picture', description });
  for (const page of [doctor, nurse]) {
    await expectMore(page, 'frames');
    await expectMore(page, 'loudness');
    await expect.poll(() => ongoing(page)).toEqual([expect.stringContaining('touchez pour revenir')]);
  }
  await doctor.goBack();
  await says(doctor, "Pour quitter l'appel, raccrochez avec le bouton rouge.");
  await press(doctor, 'Raccrocher');
  await says(doctor, /^Appel vidéo sortant/);
  await expect(nurse.getByRole('button', { name: 'Raccrocher' })).toBeHidden();
  expect([await ongoing(doctor), await ongoing(nurse)]).toEqual([[], []]);

  // Whoever closes the application has hung up as well.
  await press(doctor, 'Appel audio');
  await rings(nurse);
  await press(nurse, 'Répondre');
  await says(nurse, /^00:\d\d$/);
  await doctor.goto('about:blank');
  await expect(nurse.getByRole('button', { name: 'Raccrocher' })).toBeHidden();
});

test('a call rings over the lock, and is declined, given up or missed', async ({
  doctor,
  nurse,
  sandbox,
}) => {
  await nurse.reload();
  await expect(locked(nurse)).toBeVisible();
  await press(doctor, 'Appel audio');
  await rings(nurse);
  await says(nurse, 'Tshimanga Kalala Patrick');
  await nurse.context().setOffline(true);
  await press(nurse, 'Refuser');
  await expect(locked(nurse)).toBeVisible();
  await nurse.context().setOffline(false);
  await says(doctor, 'Appel refusé');
  await says(doctor, 'Sans réponse');

  await press(doctor, 'Appel vidéo');
  await rings(nurse);
  await press(doctor, 'Raccrocher');
  await says(nurse, 'Appel terminé');
  await ringsNoMore(nurse);

  await press(doctor, 'Appel audio');
  await rings(nurse);
  await decide(sandbox, 'move_clock', 'days', { days: '1' });
  await says(doctor, 'Pas de réponse');
  await ringsNoMore(nurse);
});

test('a call gets through although answers are lost, and without a microphone it rings for nobody', async ({
  doctor,
  nurse,
}) => {
  await doctor.route('**/calls/*/join', (route) => route.abort(), { times: 1 });
  await nurse.route('**/rpc/respond_call', loseAnswer, { times: 1 });
  await press(doctor, 'Appel audio');
  await rings(nurse);
  await press(nurse, 'Répondre');
  for (const page of [doctor, nurse]) await expectMore(page, 'loudness');
  await press(doctor, 'Raccrocher');
  await expect(nurse.getByRole('button', { name: 'Raccrocher' })).toBeHidden();

  await doctor.context().clearPermissions();
  await press(doctor, 'Appel audio');
  await says(doctor, /^Tuvela n'a pas le droit d'utiliser le micro/);
  await open(nurse, `/connect/${staff}`);
  // The conversation says so, and its notification may still stand above it.
  await expect(nurse.getByRole('main').getByText('Appel manqué', { exact: true })).toBeVisible();
  await ringsNoMore(nurse);
});

test('a busy phone says so, and a call answered on another one stops ringing', async ({
  doctor,
  nurse,
  sandbox,
}) => {
  await press(doctor, 'Appel audio');
  await rings(nurse);
  const p_conv = seedConversationId('NURSE MIDWIFE');
  const midwife = await elsewhere(sandbox, 'midwife');
  const asked = { p_conv, p_type: 'AUDIO', p_client_call_id: crypto.randomUUID() } as const;
  expect(await midwife.call('start_call', asked)).toMatchObject({ status: 'BUSY' });

  const [, p_call = ''] = /call\/([\w-]+)/.exec(nurse.url()) ?? [];
  const otherPhone = await elsewhere(sandbox, 'nurse');
  await otherPhone.call('respond_call', { p_call, p_accept: true });
  await says(nurse, 'Appel pris sur un autre appareil');
  await ringsNoMore(nurse);
  const hasEnded = doctor.waitForResponse(/rpc\/end_call/);
  await press(doctor, 'Raccrocher');
  await hasEnded;

  const taken = await midwife.call('start_call', { ...asked, p_client_call_id: crypto.randomUUID() });
  await otherPhone.call('respond_call', { p_call: taken.call_id ?? '', p_accept: true });
  await press(doctor, 'Appel audio');
  await says(doctor, 'Votre correspondant est occupé.');
});

test('of two tabs that answer a call one goes on with it, and the other closes its page', async ({
  doctor,
  nurse,
}) => {
  const tab = await nurse.context().newPage();
  await tab.goto('/');
  await press(doctor, 'Appel audio');
  const tabs = [nurse, tab];
  for (const page of tabs) await rings(page);
  await Promise.all(tabs.map((page) => press(page, 'Répondre')));
  const inCall = async () =>
    (
      await Promise.all(tabs.map((page) => page.getByRole('button', { name: 'Raccrocher' }).isVisible()))
    ).filter(Boolean).length;
  await expect.poll(inCall).toBe(1);
  await expectMore(doctor, 'loudness');
});

test('a call goes on below another page, which outlives it', async ({ doctor, nurse, sandbox }) => {
  await press(doctor, 'Appel vidéo');
  await rings(nurse);
  await press(nurse, 'Répondre');
  await expectMore(nurse, 'loudness');
  const midwife = await elsewhere(sandbox, 'midwife');
  await midwife.call('send_message', {
    p_conv: seedConversationId('NURSE MIDWIFE'),
    p_body: 'Es-tu là ?',
    p_client_message_id: crypto.randomUUID(),
  });
  await press(nurse, 'Ouvrir');
  await nurse.getByLabel('Votre message').fill('Oui, je');
  await expectMore(nurse, 'loudness');
  await expectMore(doctor, 'frames');

  await press(doctor, 'Raccrocher');
  await expect.poll(() => ongoing(nurse)).toEqual([]);
  await expect(nurse.getByLabel('Votre message')).toHaveValue('Oui, je');
  await expectNoMore(nurse, 'loudness');
  await nurse.goBack();
  await says(nurse, 'Accueil');
});

test('a call goes on in another room when the server closes its own, and is over only when it has ended', async ({
  doctor,
  nurse,
  sandbox,
}) => {
  await press(doctor, 'Appel vidéo');
  await rings(nurse);
  await press(nurse, 'Répondre');
  for (const page of [doctor, nurse]) await expectMore(page, 'frames');
  await press(nurse, 'Couper le micro');
  for (const reason of ['SERVER_SHUTDOWN', 'ROOM_DELETED', 'PARTICIPANT_REMOVED']) {
    await decide(sandbox, 'empty_call_rooms', reason);
    for (const page of [doctor, nurse]) await expectMore(page, 'frames');
    await expectMore(nurse, 'loudness');
  }
  // Whoever had muted herself is heard in none of them.
  await expect(nurse.getByRole('button', { name: 'Activer le micro' })).toBeEnabled();
  await expectNoMore(doctor, 'loudness');

  const [, p_call = ''] = /call\/([\w-]+)/.exec(nurse.url()) ?? [];
  await (await elsewhere(sandbox, 'doctor')).call('end_call', { p_call });
  await decide(sandbox, 'empty_call_rooms', 'ROOM_DELETED');
  for (const page of [doctor, nurse])
    await expect(page.getByRole('button', { name: 'Raccrocher' })).toBeHidden();
});

test('a link opens no microphone', async ({ doctor, nurse }) => {
  await press(doctor, 'Appel vidéo');
  await rings(nurse);
  const [, id] = /call\/([\w-]+)/.exec(nurse.url()) ?? [];
  for (const flags of ['video=1&incoming=1&accept=1', 'video=1']) {
    await open(nurse, `/call/${id}?${flags}`);
    await rings(nurse);
  }
});

test('with the session the call ends, and nothing of it keeps the next one unlocked', async ({
  doctor,
  nurse,
  sandbox,
}) => {
  await press(doctor, 'Appel audio');
  await rings(nurse);
  await press(nurse, 'Répondre');
  await expectMore(nurse, 'loudness');
  await (await elsewhere(sandbox, 'nurse')).register('another phone', true);
  await expect(nurse.getByRole('button', { name: 'Se connecter' })).toBeVisible();
  await expectNoMore(nurse, 'loudness');
  expect(await ongoing(nurse)).toEqual([]);
});

test('a nurse who has to confirm her sign-in does so while it rings, and answers', async ({
  doctor,
  nurse,
  sandbox,
}) => {
  await decide(sandbox, 'switch_call_second_factor', 'Ask');
  await press(doctor, 'Appel audio');
  await rings(nurse);
  await press(nurse, 'Répondre');
  await press(nurse, 'Confirmer ma connexion');
  const secret = (await nurse.getByText(/^[A-Z2-7]{32}$/).textContent()) ?? '';
  await field(nurse, 'Code à 6 chiffres').fill(totpCode(secret, Date.now()));
  await press(nurse, 'Vérifier');
  await press(nurse, 'Répondre');
  await says(nurse, /^00:\d\d$/);
});
