import type { Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { seedId } from '../../sandbox/engine/seed_id';
import { seedPrescriptionId } from '../../sandbox/pharmacy/prescription_seeds';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice, signedInDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { anotherPhone, test as base, enter, expect, open, unlock } from '../tuvela';
import { ClosedPhone, enterReachable } from './closed_phone';

const conversation = seedConversationId('PATIENT DOCTOR');

async function doctorOf(sandbox: Sandbox) {
  const doctor = newDevice(sandbox);
  await doctor.signIn('doctor@tuvela.test');
  const call = async () => {
    const started = await doctor.call('start_call', {
      p_conv: conversation,
      p_type: 'AUDIO',
      p_client_call_id: crypto.randomUUID(),
    });
    return started.call_id ?? '';
  };
  return {
    call,
    progress: (id: string) => doctor.call('call_progress', { p_call: id }),
    name: 'Tshimanga Kalala Patrick',
    write: (text: string) =>
      doctor.call('send_message', {
        p_conv: conversation,
        p_body: text,
        p_client_message_id: crypto.randomUUID(),
      }),
  };
}

const test = base.extend<{ doctor: Awaited<ReturnType<typeof doctorOf>>; phone: ClosedPhone }>({
  doctor: async ({ sandbox }, use) => use(await doctorOf(sandbox)),
  /** The patient's, on which she has closed the application. */
  phone: async ({ page }, use) => {
    await enterReachable(page, 'patient');
    await use(await ClosedPhone.close(page));
  },
});

base(
  'a phone whose registration was lost asks again, and one that was refused does not',
  async ({ page }) => {
    let asked = 0;
    await page.route('**/rpc/register_push_token', (route) => {
      asked += 1;
      if (asked === 1) return route.abort();
      return route.fulfill({ status: 400, json: { code: 'P0001', message: 'FORBIDDEN' } });
    });
    await enter(page, 'patient');
    const askedOnceNetworkIsBack = async () => {
      await page.evaluate(() => dispatchEvent(new Event('online')));
      return asked;
    };
    await expect.poll(askedOnceNetworkIsBack).toBe(2);
    await askedOnceNetworkIsBack();
    await open(page, '/notifications');
    expect(await askedOnceNetworkIsBack()).toBe(2);
  },
);

test('a message reaches a phone whose application is closed, and is answered there', async ({
  doctor,
  phone,
  context,
}) => {
  await doctor.write('Votre glycémie est trop haute.');
  await phone.receive();
  const actions = ['reply', 'call_audio'];
  const message = { title: doctor.name, body: 'Nouveau message', actions };
  await phone.shows(message);
  await phone.touch('reply', ' Je viens. ');
  await phone.shows({ title: doctor.name, body: 'Réponse envoyée : Je viens.', actions: [] });
  await phone.shows(null);

  await doctor.write('Bien.');
  await phone.receive();
  await phone.shows(message);
  const opened = await context.newPage();
  await open(opened, `/connect/${conversation}`);
  await unlock(opened);
  await expect(opened.getByText('Je viens.')).toBeVisible();
  await phone.shows(null);
});

test('a message is announced in the open application, and the notification leads to it', async ({
  doctor,
  page,
}) => {
  await enterReachable(page, 'patient');
  await doctor.write('Bonjour');
  await page.getByRole('status').getByRole('button', { name: 'Ouvrir' }).click();
  await expect(page).toHaveURL(new RegExp(`#/connect/${conversation}$`));
});

test('news of a mother’s own tests leave her with her own doctor, also when they come on a child’s page', async ({
  page,
  sandbox,
}) => {
  await enterReachable(page, 'patient');
  await open(page, `/family/${seedId('patient Daniella')}`);
  await expect(page.getByRole('button', { name: "Consulter le médecin de l'enfant" })).toBeVisible();
  await decide(sandbox, 'order_lab_tests', 'Nsimba Makiese Grâce', { tests: 'Ferritine' });
  await page.getByRole('status').getByRole('button', { name: 'Ouvrir' }).click();
  await expect(page.getByRole('button', { name: 'Consulter mon médecin' })).toBeVisible();
});

test('the banner of a message leaves the button free with which another one is sent', async ({
  doctor,
  page,
}) => {
  await enterReachable(page, 'patient');
  await open(page, `/connect/${seedConversationId('PATIENT PHARMACY')}`);
  const composer = page.getByLabel('Votre message');
  await composer.fill('Avez-vous encore du paracétamol ?');
  await doctor.write('Bonjour');
  // Both are measured in the same moment, since the banner goes by itself.
  const distance = await page.waitForFunction(() => {
    const banner = document.querySelector('[role="status"] [popover]')?.getBoundingClientRect();
    const bars = [...document.querySelectorAll('[data-bottom-bar]')].map((bar) =>
      bar.getBoundingClientRect(),
    );
    const tops = bars.filter(({ height }) => height > 0).map(({ top }) => top);
    return banner && banner.height > 0 && tops.length > 0 && { free: Math.min(...tops) - banner.bottom };
  });
  expect((await distance.jsonValue()) || null).toMatchObject({ free: expect.any(Number) });
  expect(((await distance.jsonValue()) || { free: -1 }).free).toBeGreaterThanOrEqual(0);
});

test('news of a fever covers no button with which she calls for help', async ({ page }) => {
  await enterReachable(page, 'rachel');
  await open(page, '/measurements/temperature');
  await field(page, 'Lecture du thermomètre').fill('38,6');
  await press(page, 'Enregistrer');
  const covered = await page.waitForFunction(() => {
    const banner = document.querySelector('[role="status"] [popover]')?.getBoundingClientRect();
    const help = document.querySelector('[data-emergency]')?.getBoundingClientRect();
    return banner && help && { isCovered: banner.top < help.bottom && help.top < banner.bottom };
  });
  expect(await covered.jsonValue()).toEqual({ isCovered: false });
});

test('a call rings on a phone whose application is closed; accepted there, it is joined', async ({
  doctor,
  phone,
  context,
}) => {
  const call = await doctor.call();
  await phone.receive();
  await phone.shows({ title: doctor.name, body: 'Appel audio', actions: ['accept', 'decline'] });
  await expect.poll(async () => (await doctor.progress(call)).callees?.[0]?.reach).toBe('RINGING');

  const address = await phone.touch('accept');
  const opened = await context.newPage();
  await opened.goto(address ?? '');
  await expect(opened).toHaveURL(new RegExp(`#/call/${call}`));
  await expect.poll(async () => (await doctor.progress(call)).status).toBe('ACCEPTED');
  await phone.ringsNoMore();
});

test('a call is refused in its notification', async ({ doctor, phone, context }) => {
  const call = await doctor.call();
  await phone.receive();
  await phone.shows({ title: doctor.name, body: 'Appel audio', actions: ['accept', 'decline'] });
  const address = await phone.touch('decline');
  await (await context.newPage()).goto(address ?? '');
  await expect.poll(async () => (await doctor.progress(call)).status).toBe('DECLINED');
});

test('somebody calls back from the notification of a message, once she has unlocked', async ({
  doctor,
  phone,
  context,
}) => {
  await doctor.write('Appelez-moi.');
  await phone.receive();
  const actions = ['reply', 'call_audio'];
  await phone.shows({ title: doctor.name, body: 'Nouveau message', actions });
  const opened = await context.newPage();
  const lock = opened.getByRole('heading', { name: 'Tuvela est verrouillé' });
  let isLockedMeanwhile: boolean | null = null;
  await opened.route('**/rpc/start_call', async (route) => {
    isLockedMeanwhile = await lock.isVisible();
    await route.continue();
  });
  await opened.goto((await phone.touch('call_audio')) ?? '');
  await unlock(opened);
  await expect(opened).toHaveURL(/#\/call\/[\w-]+\?video=0$/);
  expect(isLockedMeanwhile).toBe(false);
});

test('an order and a dangerous reading reach whoever has the application open', async ({
  page,
  browser,
  sandbox,
}) => {
  const pharmacy = await (await anotherPhone(browser, sandbox)).newPage();
  await pharmacy.context().grantPermissions(['notifications']);
  await enterReachable(pharmacy, 'pharmacy');
  await enterReachable(page, 'doctor');
  const patient = await signedInDevice(sandbox, 'patient');
  const p_prescription = seedPrescriptionId('PATIENT infection');
  const prescribed = (await patient.call('my_prescriptions_status'))?.find(
    ({ prescription_id }) => prescription_id === p_prescription,
  );
  await patient.call('create_pharmacy_order', {
    p_prescription,
    p_org: seedId('organisation PHARMACY'),
    p_items: prescribed?.items?.map(({ item_id }) => item_id) ?? [],
    p_delivery_mode: 'PICKUP',
    p_zone: null,
    p_address: null,
    p_phone: null,
  });
  const news = (phone: Page) => phone.getByRole('status').filter({ hasText: 'Ouvrir' });
  await expect(news(pharmacy)).toContainText('Nouvelle commande');

  const measured_at = new Date().toISOString();
  const reading = { client_id: crypto.randomUUID(), measured_at, quality: 'GOOD' as const };
  await patient.call('record_measurements', {
    p_patient: seedId('patient PATIENT'),
    p_items: [{ ...reading, type: 'SPO2', unit: '%', value: 77 }],
  });
  await expect(news(page)).toContainText('Mesure préoccupante');
  await news(page).getByRole('button', { name: 'Ouvrir' }).click();
  // Who has measured it stands above the list, from which a colleague may have taken it.
  await expect(page).toHaveURL(/#\/pro\/patients\//);
  await page.goBack();
  await expect(page).toHaveURL(/#\/pro\/worklist$/);
});
