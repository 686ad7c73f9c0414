import type { Browser, Page, Request } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import type { Sandbox } from '../../sandbox/server';
import { press, takePhoto } from '../filling_in';
import { anotherPhone, enter, expect, open, test, unlock } from '../tuvela';

const staff = seedConversationId('DOCTOR NURSE');
/** New files are examined before anybody can hear them. */
const scanTime = 3_000;
const onePixel =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
const isUpload = (request: Request) =>
  request.method() === 'POST' && request.url().includes('/object/connect-attachments/');

async function openAsNurse(browser: Browser, sandbox: Sandbox): Promise<Page> {
  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await nurse.context().grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  await enter(nurse, 'nurse');
  await open(nurse, `/connect/${staff}`);
  return nurse;
}

/** Plays the last voice note, and answers how its file begins. */
async function play(page: Page): Promise<string> {
  const link = page.waitForResponse(/\/attachments\/[\w-]+\/link$/);
  await page.getByRole('button', { name: 'Écouter' }).last().click();
  const { url } = await (await link).json();
  const file = await page.request.get(url);
  expect(file.headers()['content-type']).toBe('audio/mp4');
  return (await file.body()).toString('latin1', 4, 8);
}

async function recordVoiceNote(page: Page): Promise<void> {
  await press(page, 'Message vocal');
  await expect(page.getByText(/^Enregistrement 0:02/)).toBeVisible();
}

test('a voice note and a picture cross between two phones', async ({ page, browser, sandbox }) => {
  test.slow();
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await recordVoiceNote(page);
  await press(page, 'Envoyer');

  const nurse = await openAsNurse(browser, sandbox);
  await expect(nurse.getByText(/Message vocal · 0:0[2-4]/)).toBeVisible();
  await nurse.waitForTimeout(scanTime);
  expect(await play(nurse)).toBe('ftyp');
  // It plays to its end, and once more from the beginning.
  const pause = nurse.getByRole('button', { name: 'Pause' });
  const again = nurse.getByRole('button', { name: 'Écouter' });
  await expect(pause).toBeVisible();
  await expect(again).toBeVisible();
  await again.click();
  await expect(pause).toBeVisible();

  const pictures: Request[] = [];
  page.on('request', (request) => isUpload(request) && pictures.push(request));
  const sent: string[] = [];
  let areAnswersLost = true;
  await page.route('**/rpc/send_message', async (route) => {
    sent.push(route.request().postDataJSON().p_client_message_id);
    // It arrives, but nobody hears of it.
    if (areAnswersLost) await route.fetch().then(() => route.abort());
    else await route.fallback();
  });
  await takePhoto(page, () => press(page, 'Joindre une image'));
  // She sees what she has chosen before anybody else does.
  await expect(page.getByRole('img', { name: 'Image choisie' })).toBeVisible();
  expect(pictures).toEqual([]);
  await press(page, "Envoyer l'image");
  const unsent = page.getByText(/^Image non envoyée\. /);
  await expect(unsent).toBeVisible();
  await press(page, 'Retour');
  await page.getByRole('button', { name: /Ngalula Mbuyi Béatrice/ }).click();
  await expect(unsent).toBeVisible();
  // The phone may go off: then it goes by itself once there is a network.
  areAnswersLost = false;
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Pièce jointe')).toHaveCount(1);
  await expect(unsent).toBeHidden();
  await expect(nurse.getByText('Pièce jointe')).toHaveCount(1);
  expect(new Set(sent).size).toBe(1);
  expect(pictures).toHaveLength(1);
  const picture = nurse.getByRole('button', { name: 'Agrandir' });
  await expect(async () => {
    await press(nurse, 'Pièce jointe');
    // It may still be examined.
    await picture.or(nurse.getByRole('alert')).waitFor();
    expect(await picture.isVisible()).toBe(true);
  }).toPass();
  await press(nurse, 'Retour');

  const attach = async () => {
    const chooser = page.waitForEvent('filechooser');
    await press(page, 'Joindre une image');
    const buffer = Buffer.from(onePixel, 'base64');
    await (await chooser).setFiles({ name: 'ecran.png', mimeType: 'image/png', buffer });
    await press(page, "Envoyer l'image");
  };
  await attach();
  await expect(nurse.getByText('Pièce jointe')).toHaveCount(2);
  expect(pictures.map((request) => request.url().split('.').at(-1))).toEqual(['jpg', 'png']);

  // Several that wait leave room to read and write.
  await page.context().setOffline(true);
  await attach();
  await expect(unsent).toBeVisible();
  await attach();
  await expect(page.getByText('2 images en attente')).toBeVisible();
  await expect(unsent.first()).toBeHidden();
  await page.context().setOffline(false);
  await expect(nurse.getByText('Pièce jointe')).toHaveCount(4);
});

test('a voice note that its conversation no longer takes holds back no other one', async ({ page }) => {
  await enter(page, 'doctor');
  await page.route(/\/object\/connect-attachments\//, (route) =>
    route.fulfill({
      status: 400,
      json: {
        statusCode: '403',
        error: 'Unauthorized',
        message: 'new row violates row-level security policy',
      },
    }),
  );
  await open(page, `/connect/${staff}`);
  await recordVoiceNote(page);
  await page.context().setOffline(true);
  await press(page, 'Envoyer');
  await expect(page.getByText('En attente de réseau')).toBeVisible();
  await open(page, `/connect/${seedConversationId('PATIENT DOCTOR')}`);
  await page.getByLabel('Votre message').fill('Prenez deux comprimés.');
  await press(page, 'Envoyer');
  await expect(page.getByText('En attente de réseau')).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByRole('img', { name: 'Envoyé' }).last()).toBeVisible();
  await expect(page.getByText('En attente de réseau')).toBeHidden();
  await open(page, `/connect/${staff}`);
  await expect(page.getByText(/^Refusé par le serveur/)).toBeVisible();
});

test('a phone that records only WebM sends MP4 too, also later', async ({ page, context }) => {
  await page.addInitScript(() => {
    const isSupported = MediaRecorder.isTypeSupported.bind(MediaRecorder);
    MediaRecorder.isTypeSupported = (type) => type.includes('webm') && isSupported(type);
  });
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await recordVoiceNote(page);
  await press(page, 'Annuler');
  await expect(page.getByLabel('Votre message')).toBeVisible();

  await recordVoiceNote(page);
  await context.setOffline(true);
  await press(page, 'Envoyer');
  await expect(page.getByText('En attente de réseau : sera envoyé automatiquement')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByRole('button', { name: 'Écouter' })).toBeVisible();
  await page.waitForTimeout(scanTime);
  expect(await play(page)).toBe('ftyp');
  await expect(page.getByRole('button', { name: 'Pause' })).toBeVisible();
});

test('a recording that is interrupted waits until it is sent, and a refused microphone is told', async ({
  page,
}) => {
  await page.clock.install();
  await page.addInitScript(() => {
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = async (wanted) => {
      const stream = await open(wanted);
      const [track] = stream.getTracks();
      // What a phone does when a call is answered.
      addEventListener('take_microphone', () => {
        track?.stop();
        track?.dispatchEvent(new Event('ended'));
      });
      return stream;
    };
  });
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await recordVoiceNote(page);
  await page.evaluate(() => dispatchEvent(new Event('take_microphone')));
  await expect(page.getByText('Pas encore envoyé')).toBeVisible();
  await press(page, 'Envoyer');
  await expect(page.getByRole('button', { name: 'Écouter' })).toBeVisible();

  await recordVoiceNote(page);
  await page.clock.fastForward('05:00');
  await expect(page.getByRole('main').getByText('Message vocal · 5:00')).toBeVisible();

  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'));
  });
  await press(page, 'Message vocal');
  await expect(page.getByText(/^Micro refusé/)).toBeVisible();
});

test('who leaves a conversation or calls while recording is no longer heard', async ({ page }) => {
  await page.addInitScript(() => {
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = async (wanted) => {
      const stream = await open(wanted);
      Object.assign(window, { isListening: () => stream.active });
      return stream;
    };
  });
  const isListening = () =>
    page.evaluate(() => (window as unknown as { isListening: () => boolean }).isListening());
  await enter(page, 'doctor');
  await open(page, '/connect');
  await page.getByRole('button', { name: /Ngalula Mbuyi Béatrice/ }).click();
  await recordVoiceNote(page);
  expect(await isListening()).toBe(true);
  // A call lies over the conversation; what was said before it waits.
  const call = {
    available: true,
    call_id: crypto.randomUUID(),
    status: 'RINGING',
    reason: null,
    simulated: false,
  };
  await page.route('**/rpc/start_call', (route) => route.fulfill({ json: call }));
  await press(page, 'Appel audio');
  await expect.poll(isListening).toBe(false);
  await expect(page.getByText("Cet appel n'est plus disponible.")).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Pas encore envoyé')).toBeVisible();
  await press(page, 'Annuler');

  await recordVoiceNote(page);
  await page.goBack();
  await expect.poll(isListening).toBe(false);
  await page.getByRole('button', { name: /Ngalula Mbuyi Béatrice/ }).click();
  await expect(page.getByText('Pas encore envoyé')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Écouter' })).toHaveCount(0);
});
