import type { Page, Route } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { seedId } from '../../sandbox/engine/seed_id';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice, signedInDevice } from '../../sandbox/test_client';
import { namesOnPhone } from '../names_on_phone';
import { anotherPhone, enter, expect, open, test, unlock, untilWritten } from '../tuvela';

const staff = seedConversationId('DOCTOR NURSE');
const bubble = (page: Page, text: string) => page.getByRole('main').getByText(text, { exact: true });

async function write(page: Page, text: string): Promise<void> {
  await page.getByLabel('Votre message').fill(text);
  await page.getByRole('button', { name: 'Envoyer' }).click();
}

test('a message is sent, delivered and read, then edited and withdrawn', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await expect(bubble(page, 'C’est moi, docteur.')).toBeVisible();
  await write(page, 'J’arrive.');
  const sent = page
    .getByRole('main')
    .locator('div')
    .filter({ hasText: /^J’arrive\./ })
    .last();
  await expect(sent.getByRole('img', { name: 'Envoyé' })).toBeVisible();

  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await nurse.context().grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  await enter(nurse, 'nurse');
  await open(nurse, `/connect/${staff}`);
  await expect(bubble(nurse, 'J’arrive.')).toBeVisible();
  await expect(sent.getByRole('img', { name: 'Lu' })).toBeVisible();

  await page.getByRole('button', { name: 'Actions du message' }).last().click();
  await page.getByRole('button', { name: 'Modifier' }).click();
  await page.getByRole('dialog').getByLabel('Votre message').fill('J’arrive à midi.');
  await page.getByRole('button', { name: 'Enregistrer' }).click();
  await expect(bubble(nurse, 'J’arrive à midi.')).toBeVisible();
  await nurse.getByRole('button', { name: 'Actions du message' }).last().click();
  const reaction = nurse.waitForRequest('**/rpc/react_to_message');
  await nurse.getByRole('button', { name: '👍' }).click();
  expect((await reaction).postDataJSON()).toMatchObject({ p_reaction: '👍' });
  const thumb = page.getByText('👍 « J’arrive à midi. »');
  await expect(thumb).toBeVisible();
  await page.getByRole('button', { name: 'Actions du message' }).nth(-2).click();
  await page.getByRole('button', { name: 'Retirer le message' }).click();
  await expect(bubble(page, 'Message retiré')).toBeVisible();
  await expect(bubble(nurse, 'Message retiré')).toBeVisible();
});

test('a father’s words don’t pass for the doctor’s', async ({ page, sandbox }) => {
  const [doctor, father] = [
    await signedInDevice(sandbox, 'doctor'),
    await signedInDevice(sandbox, 'christian'),
  ];
  const about = { p_patient: seedId('patient Nathan'), p_subject: 'Nathan' };
  const p_conv = await doctor.call('open_care_conversation', about);
  const say = (device: typeof doctor, p_body: string) =>
    device.call('send_message', { p_conv, p_body, p_client_message_id: crypto.randomUUID() });
  const spoken = (name: string, text: string) =>
    page
      .getByRole('main')
      .locator('div')
      .filter({ hasText: new RegExp(`^${name}${text}`) })
      .last();

  await say(father, 'Deux cuillères ce soir.');
  await enter(page, 'patient');
  await open(page, `/connect/${p_conv}`);
  await expect(spoken('Autre personne', 'Deux cuillères')).toBeVisible();
  await say(doctor, 'Une seule.');
  await expect(spoken('Tshimanga Kalala Patrick', 'Une seule')).toBeVisible();

  // Between two people the title says it.
  await open(page, `/connect/${seedConversationId('PATIENT DOCTOR')}`);
  await expect(bubble(page, 'Merci docteur !')).toBeVisible();
  await expect(page.getByRole('main').getByText('Tshimanga Kalala Patrick')).toHaveCount(0);
});

/** The application ends and starts again, as after an empty battery. */
async function restart(page: Page, location: string): Promise<Page> {
  const context = page.context();
  if (!page.isClosed()) await page.close();
  const next = await context.newPage();
  await open(next, location);
  await unlock(next);
  return next;
}

const numbered = /^Lit (\d+)/;
const numbersIn = async (page: Page): Promise<number[]> =>
  (await page.getByRole('main').getByText(numbered).allTextContents()).map((text) =>
    Number(numbered.exec(text)?.[1]),
  );

/** The numbered messages that have reached the backend, as somebody else in the conversation gets them. */
async function receivedBy(sandbox: Sandbox, account: string, conversation = staff): Promise<string[]> {
  const device = newDevice(sandbox);
  await device.signIn(`${account}@tuvela.test`);
  const newest = { p_conv: conversation, p_before: null, p_before_id: null, p_limit: 30 };
  const messages = await device.call('read_conversation', newest);
  return messages.map(({ body }) => body).filter((body) => numbered.test(body));
}

test('ten messages written in flight mode arrive once and in order, after a restart', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await expect(bubble(page, 'C’est moi, docteur.')).toBeVisible();
  await page.context().setOffline(true);
  const ten = Array.from({ length: 10 }, (_, index) => index + 1);
  for (const number of ten) await write(page, `Lit ${number} : rien à signaler.`);
  await page.getByLabel('Votre message').fill('Pas encore fini');
  await expect(page.getByText('En attente de réseau : sera envoyé automatiquement')).toHaveCount(10);
  await untilWritten(page, 'Pas encore fini');

  const later = await restart(page, `/connect/${staff}`);
  await expect(later.getByText('En attente de réseau : sera envoyé automatiquement')).toHaveCount(10);
  await expect(later.getByLabel('Votre message')).toHaveValue('Pas encore fini');
  await later.context().setOffline(false);
  await expect(later.getByText('En attente de réseau')).toHaveCount(0);
  await expect.poll(() => numbersIn(later)).toEqual(ten);

  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await nurse.context().grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  await enter(nurse, 'nurse');
  await open(nurse, `/connect/${staff}`);
  await expect.poll(() => numbersIn(nurse)).toEqual(ten);
});

test('a refused message holds up nothing and can be deleted', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  const closing = seedConversationId('PATIENT PHARMACY');
  const other = seedConversationId('PATIENT DOCTOR');
  await open(page, `/connect/${closing}`);
  await expect(bubble(page, 'Bonjour, ma commande est-elle arrivée ?')).toBeVisible();
  await page.context().setOffline(true);
  await write(page, 'J’arrive.');
  await expect(page.getByText('En attente de réseau')).toBeVisible();
  await open(page, `/connect/${other}`);
  await write(page, 'Merci docteur, c’est fait.');
  await expect(page.getByText('En attente de réseau')).toBeVisible();
  await expect(bubble(page, 'Bonjour, ma commande est-elle arrivée ?')).toHaveCount(0);
  await decide(sandbox, 'close_conversation', 'Ma commande');
  await page.context().setOffline(false);
  await expect(page.getByRole('img', { name: 'Envoyé' })).toBeVisible();

  await open(page, `/connect/${closing}`);
  await expect(
    page.getByText('Refusé par le serveur : non envoyé. Cette conversation est close.'),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Supprimer' }).click();
  await expect(bubble(page, 'J’arrive.')).toHaveCount(0);
});

test('killed at any step of sending, a message is neither lost nor doubled', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await expect(bubble(page, 'C’est moi, docteur.')).toBeVisible();
  const steps: ((route: Route) => Promise<unknown>)[] = [
    // Nothing has left the phone.
    async () => {},
    // It has arrived, and the answer hasn't.
    (route) => route.fetch(),
    // The answer has just come.
    async (route) => route.fulfill({ response: await route.fetch() }),
  ];
  let phone = page;
  for (const [index, step] of steps.entries()) {
    const killed = phone;
    await killed.route('**/rpc/send_message', async (route) => {
      await step(route);
      await killed.close();
    });
    const ends = killed.waitForEvent('close');
    await write(killed, `Lit ${index + 1} : rien à signaler.`);
    await ends;
    phone = await restart(killed, `/connect/${staff}`);
    await expect.poll(() => numbersIn(phone)).toEqual(steps.slice(0, index + 1).map((_, each) => each + 1));
    await expect(phone.getByText('Envoi…')).toHaveCount(0);
  }
  expect(await receivedBy(sandbox, 'nurse')).toHaveLength(steps.length);
});

test('a phone without room still sends what waits, each once, and gives back what it can’t keep', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await expect(bubble(page, 'C’est moi, docteur.')).toBeVisible();
  await page.context().setOffline(true);
  for (const number of [1, 2, 3]) await write(page, `Lit ${number} : rien à signaler.`);
  await expect(page.getByText('En attente de réseau')).toHaveCount(3);
  await page.evaluate(() => {
    // The browser looks at its limit only now and then; this is how it tells.
    IDBObjectStore.prototype.put = function () {
      const error = new DOMException('No room', 'QuotaExceededError');
      Object.defineProperty(this.transaction, 'error', { value: error });
      this.transaction.abort();
      return {} as IDBRequest<IDBValidKey>;
    };
  });
  await write(page, 'Lit 4 : rien à signaler.');
  await expect(page.getByText("Le téléphone n'a plus assez de place")).toBeVisible();
  await expect(page.getByLabel('Votre message')).toHaveValue('Lit 4 : rien à signaler.');
  await page.context().setOffline(false);
  await expect(page.getByText('En attente de réseau')).toHaveCount(0);

  const later = await restart(page, `/connect/${staff}`);
  await expect(bubble(later, 'Lit 3 : rien à signaler.')).toBeVisible();
  await expect(later.getByText('Envoi…')).toHaveCount(0);
  expect(await numbersIn(later)).toEqual([1, 2, 3]);
  await expect.poll(() => receivedBy(sandbox, 'nurse')).toHaveLength(3);
});

test('a message written in flight mode outlives five wrong codes and somebody else’s sign-in', async ({
  page,
  sandbox,
}) => {
  const conversation = seedConversationId('PATIENT DOCTOR');
  await enter(page, 'patient');
  await expect
    .poll(() => namesOnPhone(page))
    .toEqual(expect.arrayContaining(['tuvela.home_summary', 'tuvela.seen_identity.v1']));
  await open(page, '/connect');
  await expect
    .poll(() => namesOnPhone(page))
    .toEqual(expect.arrayContaining([expect.stringMatching(/^cache-inbox-/)]));
  await open(page, `/connect/${conversation}`);
  await page.context().setOffline(true);
  await write(page, 'Lit 1 : j’ai de la fièvre.');
  await expect(page.getByText('En attente de réseau')).toBeVisible();

  // Whoever finds the phone gets neither in nor to what was read there.
  await page.close();
  const found = await page.context().newPage();
  await open(found, `/connect/${conversation}`);
  await expect(found.getByRole('heading', { name: 'Tuvela est verrouillé' })).toBeVisible();
  // What leaves the phone doesn't wait for the service of its push messages.
  await found.evaluate(() => {
    navigator.serviceWorker.getRegistration = () => new Promise(() => {});
  });
  for (const left of [4, 3, 2, 1]) {
    await found.keyboard.type('111111');
    await expect(found.getByRole('alert')).toContainText(`Encore ${left} essai`);
  }
  await found.keyboard.type('111111');
  await expect(found.getByRole('button', { name: 'Commencer' })).toBeVisible();
  await expect
    .poll(() => namesOnPhone(found))
    .toEqual([
      'tuvela.connect_drafts.v1',
      'tuvela.connect_outbox.v1',
      'tuvela.device_id',
      'tuvela.seen_identity.v1',
    ]);

  await found.context().setOffline(false);
  await enter(found, 'doctor');
  await open(found, `/connect/${conversation}`);
  await write(found, 'Lit 2 : comment allez-vous ?');
  await expect(found.getByRole('img', { name: 'Envoyé' })).toBeVisible();
  expect(await numbersIn(found)).toEqual([2]);
  await open(found, '/profile');
  await found.getByRole('button', { name: 'Se déconnecter' }).click();
  await expect(found.getByRole('button', { name: 'Commencer' })).toBeVisible();
  expect(await receivedBy(sandbox, 'doctor', conversation)).toHaveLength(1);

  await enter(found, 'patient');
  await expect.poll(() => receivedBy(sandbox, 'doctor', conversation)).toHaveLength(2);
});

test('a sign-out tries once more to send what waits, and names what is left', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await page.route('**/rpc/send_message', (route) => route.abort());
  await write(page, 'Lit 1 : rien à signaler.');
  await expect(page.getByText('En attente de réseau')).toBeVisible();
  await open(page, '/profile');
  const signOut = page.getByRole('button', { name: 'Se déconnecter' });
  const question = page.getByRole('dialog');
  await signOut.click();
  await expect(question).toContainText('Vos messages pas encore envoyés seront effacés de ce téléphone.');
  await question.getByRole('button', { name: 'Annuler' }).click();

  await page.unroute('**/rpc/send_message');
  // They leave now, and nothing is lost any more.
  await signOut.click();
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
  expect(await receivedBy(sandbox, 'nurse')).toHaveLength(1);
});

test('whoever has written isn’t told that a locked phone has read it', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  const nurse = newDevice(sandbox);
  await nurse.signIn('nurse@tuvela.test');
  const asked = { p_conv: staff, p_body: 'Lit 9 ?' };
  let id = await nurse.call('send_message', { ...asked, p_client_message_id: crypto.randomUUID() });
  const state = async () =>
    (await nurse.call('message_states', { p_conv: staff, p_messages: [id] }))[0]?.state;

  await page.close();
  const locked = await page.context().newPage();
  await open(locked, `/connect/${staff}`);
  await expect(locked.getByRole('heading', { name: 'Tuvela est verrouillé' })).toBeVisible();
  await locked.waitForTimeout(4_000);
  expect(await state()).not.toBe('READ');
  await unlock(locked);
  await expect(bubble(locked, 'Lit 9 ?')).toBeVisible();
  await expect.poll(state).toBe('READ');

  // Nor one that has left the conversation while its own message was on its way.
  await locked.route('**/rpc/send_message', async (route) => {
    await locked.getByRole('button', { name: 'Retour' }).click();
    id = await nurse.call('send_message', { ...asked, p_client_message_id: crypto.randomUUID() });
    await route.continue();
  });
  await write(locked, 'J’arrive.');
  await expect(locked.getByRole('button', { name: /Médecine interne/ })).toContainText('1 non lus');
  await locked.waitForTimeout(1_000);
  expect(await state()).not.toBe('READ');
});

test('1,000 messages are read back to the first, and nothing moves under the reader', async ({ page }) => {
  test.setTimeout(240_000);
  await enter(page, 'nurse');
  await open(page, `/connect/${seedConversationId('NURSE MIDWIFE')}`);
  const oldest = page.getByRole('main').getByText('(971)', { exact: false });
  await oldest.scrollIntoViewIfNeeded();
  const before = await oldest.boundingBox();
  const more = page.getByRole('button', { name: 'Afficher plus' });
  await more.click();
  await expect(page.getByRole('main').getByText('(941)', { exact: false })).toBeAttached();
  expect(Math.abs(((await oldest.boundingBox())?.y ?? 0) - (before?.y ?? 0))).toBeLessThan(3);

  for (let first = 911; first > 0; first -= 30) {
    await more.click();
    await expect(page.getByRole('main').getByText(`(${first})`, { exact: false })).toBeAttached();
  }
  await more.click();
  await expect(page.getByRole('main').getByText('(1)', { exact: false })).toBeAttached();
  await expect(more).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Actions du message' })).toHaveCount(1_000);
});

test('what waits is sent from any page, as soon as there is a network', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await expect(bubble(page, 'C’est moi, docteur.')).toBeVisible();
  await page.context().setOffline(true);
  await write(page, 'Lit 1 : rien à signaler.');
  await expect(page.getByText('En attente de réseau')).toBeVisible();
  await open(page, '/profile');
  await open(page, `/connect/${staff}`);
  // What this session has read stands there at once.
  await expect(bubble(page, 'C’est moi, docteur.')).toBeVisible();
  await open(page, '/profile');
  await page.context().setOffline(false);
  await expect.poll(() => receivedBy(sandbox, 'nurse')).toHaveLength(1);
});

test('two tabs show the same messages and send each one once', async ({ page }) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  const other = await page.context().newPage();
  await open(other, `/connect/${staff}`);
  await unlock(other);
  await expect(bubble(other, 'C’est moi, docteur.')).toBeVisible();
  await page.context().setOffline(true);
  await write(page, 'Lit 1 : rien à signaler.');
  await write(other, 'Lit 2 : rien à signaler.');
  for (const tab of [page, other]) await expect(tab.getByText('En attente de réseau')).toHaveCount(2);
  await page.context().setOffline(false);
  for (const tab of [page, other]) {
    await expect(tab.getByText('En attente de réseau')).toHaveCount(0);
    await expect(tab.getByText('Envoi…')).toHaveCount(0);
    await tab.bringToFront();
    await expect.poll(() => numbersIn(tab)).toEqual([1, 2]);
  }
});
