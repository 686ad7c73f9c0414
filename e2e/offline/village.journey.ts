import type { Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { seedId } from '../../sandbox/engine/seed_id';
import { startSandbox } from '../../sandbox/server';
import { signedInDevice } from '../../sandbox/test_client';
import { formatFullMoment } from '../../src/core/text/dates';
import { field, press } from '../filling_in';
import { namesOnPhone } from '../names_on_phone';
import { anotherPhone, test as base, enter, expect, open, unlock, untilWritten } from '../tuvela';

const oneDay = 86_400_000;
/** How far the backend's clock is ahead, in milliseconds. */
let ahead = 0;
const test = base.extend({
  sandbox: async ({ appFolder }, use) => {
    ahead = 0;
    const sandbox = await startSandbox({ appFolder, now: () => Date.now() + ahead });
    await use(sandbox);
    await sandbox.close();
  },
});
test.describe.configure({ timeout: 300_000 });

const born = /^Âge gestationnel/;
const conversation = seedConversationId('PATIENT DOCTOR');
/** The page below may say the same. */
const sees = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

/** Waits at home until the phone holds what may be needed without a network. */
async function untilReady(page: Page, who: 'patient' | 'professional'): Promise<void> {
  await open(page, '/');
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await page.reload();
  await unlock(page);
  const missing = () =>
    page.evaluate(async (kind) => {
      const files: string[] = (await (await fetch('/ahead.json')).json())[kind].flat();
      const stored = await (await caches.open('tuvela-opened')).keys();
      return files.filter((file) => !stored.some(({ url }) => url.endsWith(file)));
    }, who);
  await expect.poll(missing, { timeout: 90_000 }).toEqual([]);
}

/** The battery was empty, and it is some days later. */
async function startLater(page: Page, days: number): Promise<Page> {
  const context = page.context();
  await page.close();
  await context.clock.setSystemTime(Date.now() + days * oneDay);
  const next = await context.newPage();
  await open(next, '/');
  await unlock(next);
  await sees(next, /Vous voyez ce que ce téléphone a gardé/);
  return next;
}

test('five days in a village: a mother reads what she had read, and what she writes arrives once, with its time', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/medications');
  await sees(page, /Amlodipine/);
  await open(page, '/measurements');
  await sees(page, '128/82 mmHg');
  await open(page, `/family/${seedId('patient Daniella')}`);
  await sees(page, 'Normal : aucune alerte ouverte.');
  await sees(page, born);
  await press(page, /^Calendrier vaccinal/);
  await sees(page, /^Fait · prévu le/);
  await open(page, `/connect/${conversation}`);
  await sees(page, 'Merci docteur !');
  await untilReady(page, 'patient');
  // Her card is there, although she has never opened it.
  await expect.poll(async () => (await namesOnPhone(page)).join()).toContain('cache-record-');

  await page.context().setOffline(true);
  let phone = page;
  /** When each was written, at the earliest and at the latest: a minute may end meanwhile. */
  const written: [Date, Date][] = [];
  const timeOn = async (each: Page) => new Date(await each.evaluate(() => Date.now()));
  for (const day of [1, 3, 5]) {
    phone = await startLater(phone, day);
    await press(phone, 'Messages');
    await phone
      .getByRole('button', { name: /Tshimanga Kalala Patrick/ })
      .first()
      .click();
    await sees(phone, 'Merci docteur !');
    await sees(phone, /^Copie enregistrée sur ce téléphone le/);
    await phone.getByLabel('Votre message').fill(`Jour ${day} : elle tousse.`);
    const earliest = await timeOn(phone);
    await press(phone, 'Envoyer');
    written.push([earliest, await timeOn(phone)]);
    // The list of conversations below says it too, in fewer words.
    await expect(phone.getByText('En attente de réseau : sera envoyé automatiquement')).toHaveCount(
      written.length,
    );
  }
  phone = await startLater(phone, 5);
  await press(phone, /^Pas encore envoyé : 3 messages/);
  await expect(phone.getByRole('button', { name: /Tshimanga Kalala Patrick/ }).first()).toContainText(
    'En attente de réseau',
  );

  await open(phone, '/medications');
  await sees(phone, /Amlodipine/);
  await sees(phone, 'Prévue');
  await press(phone, /^Pris, Amlodipine/);
  await sees(phone, /pas encore envoyée$/);
  await press(phone, 'Signaler un effet indésirable');
  await field(phone, 'Que ressentez-vous ?').fill('Vertiges');
  await press(phone, 'Annuler');
  await open(phone, '/measurements');
  await sees(phone, '128/82 mmHg');
  await open(phone, '/family');
  await press(phone, /Daniella \d/);
  await sees(phone, /^Aucune alerte ouverte le /);
  await sees(phone, born);
  // A form in a file of its own opens as its page does.
  await press(phone, 'Ajouter');
  await field(phone, 'Substance ou médicament').fill('Arachide');
  await press(phone, 'Annuler');
  await press(phone, /^Calendrier vaccinal/);
  await sees(phone, /^Fait · prévu le/);
  await open(phone, '/records/card');
  await sees(phone, 'CARTE MÉDICALE TUVELA');

  ahead = 5 * oneDay;
  await phone.context().setOffline(false);
  const doctor = await signedInDevice(sandbox, 'doctor');
  const newest = { p_conv: conversation, p_before: null, p_before_id: null, p_limit: 10 };
  const arrived = async () =>
    ((await doctor.call('read_conversation', newest)) ?? [])
      .map(({ body }) => body)
      .filter((body) => body.startsWith('Jour'))
      .reverse();
  await expect.poll(arrived, { timeout: 60_000 }).toHaveLength(3);
  const [first = '', second = '', third] = await arrived();
  for (const [index, message] of [first, second].entries()) {
    const possible = written[index]?.map(
      (date) => `Jour ${2 * index + 1} : elle tousse.\n(Écrit ${formatFullMoment('fr', date)})`,
    );
    expect(possible).toContain(message);
  }
  expect(third).toBe('Jour 5 : elle tousse.');
  await open(phone, `/connect/${conversation}`);
  await sees(phone, /^Jour 5/);
  await expect(phone.getByText('Hors ligne')).toBeHidden();
  await expect(phone.getByText(/^Jour 1/)).toHaveCount(1);
  await open(phone, '/medications');
  await sees(phone, /Prise( en retard)?$/);
  await expect(phone.getByText(/pas encore envoyée$/)).toBeHidden();
});

test('a nurse finds her patients in a village, and what she writes at the bed waits there', async ({
  browser,
  sandbox,
}) => {
  const phone = await anotherPhone(browser, sandbox);
  await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  const page = await phone.newPage();
  const insurer = await signedInDevice(sandbox, 'insurance');
  await insurer.call('activate_insured_member', {
    p_member: seedId('membership NURSE 55820146'),
    p_accept: true,
  });
  await enter(page, 'nurse');
  await open(page, '/pro/patients');
  await sees(page, /Nsimba/);
  await untilReady(page, 'professional');

  await phone.setOffline(true);
  let later = await startLater(page, 3);
  // Her own insurer's card, which she has never opened.
  await open(later, '/my-coverage');
  await expect(later.getByRole('img', { name: 'Code QR de la carte de couverture' })).toBeVisible();
  const goToBed = async () => {
    await open(later, '/pro/patients');
    await press(later, /^Nsimba/);
    await press(later, 'Soins et transmissions');
    await later.getByRole('tab', { name: 'Constantes' }).click();
  };
  await goToBed();
  await field(later, 'Température').fill('38,5');
  await untilWritten(later, '38,5');
  later = await startLater(later, 5);
  await goToBed();
  await expect(field(later, 'Température')).toHaveValue('38,5');
  await later.getByRole('tab', { name: 'Tâches' }).click();
  await press(later, 'Planifier un soin');
  await field(later, 'Titre').fill('Refaire le pansement');
});
