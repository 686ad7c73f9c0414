import type { BrowserContext, Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import type { Sandbox } from '../../sandbox/server';
import { newDevice } from '../../sandbox/test_client';
import { button, press } from '../filling_in';
import { trialPage } from '../trial_page';
import { test as base, expect } from '../tuvela';
import { closePhone, expectMore, expectNoMore, openPhone } from './call_media';
import { Line } from './line';

interface Place {
  serverUrl: string;
  accessToken: string;
}

const test = base.extend<{ phones: [BrowserContext, BrowserContext] }, { room: string }>({
  room: trialPage('e2e/calls/room_trial'),
  appFolder: async ({ room }, use) => use(room),
  phones: async ({ sandbox }, use) => {
    const phones = await Promise.all([openPhone(sandbox.url), openPhone(sandbox.url)]);
    await use(phones as [BrowserContext, BrowserContext]);
    await Promise.all(phones.map(closePhone));
  },
});

// Two phones each time, on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

/** A call between a doctor and a nurse, with the place that each of them gets in its room. */
async function placesInCall(sandbox: Sandbox): Promise<[Place, Place]> {
  const devices = ['doctor', 'nurse'].map(() => newDevice(sandbox));
  const [doctor, nurse] = devices;
  if (!doctor || !nurse) throw new Error('Two devices are needed');
  await doctor.signIn('doctor@tuvela.test');
  await nurse.signIn('nurse@tuvela.test');
  const asked = { p_conv: seedConversationId('DOCTOR NURSE'), p_type: 'VIDEO' as const };
  const { call_id } = await doctor.call('start_call', { ...asked, p_client_call_id: crypto.randomUUID() });
  const p_call = call_id ?? '';
  await nurse.call('respond_call', { p_call, p_accept: true });
  const join = async (device: typeof doctor) => {
    const { data } = await device.auth.getSession();
    const headers = { authorization: `Bearer ${data.session?.access_token}` };
    const answer = await fetch(`${sandbox.url}/api/calls/${p_call}/join`, { method: 'POST', headers });
    const { url, token } = await answer.json();
    return { serverUrl: url, accessToken: token };
  };
  return [await join(doctor), await join(nurse)];
}

async function show(phone: BrowserContext, panel: object): Promise<Page> {
  const page = await phone.newPage();
  await page.goto('/');
  await page.waitForFunction('window.show');
  await page.evaluate((shown) => (window as unknown as { show(shown: object): void }).show(shown), panel);
  return page;
}

const otherPicture = (page: Page) => page.getByLabel("Image de l'autre personne");

test('two people see and hear each other, mute themselves, and hang up', async ({ phones, sandbox }) => {
  const [first, second] = await placesInCall(sandbox);
  const doctor = await show(phones[0], { ...first, standalone: true, title: 'Inf. Kabongo' });
  const nurse = await show(phones[1], second);
  for (const page of [doctor, nurse]) {
    await expect(otherPicture(page)).toBeVisible({ timeout: 30_000 });
    await expectMore(page, 'frames');
    await expectMore(page, 'loudness');
  }
  await expect(doctor.getByText(/^00:\d\d$/)).toBeVisible();

  await press(doctor, 'Couper le micro');
  await expect(doctor.getByRole('button', { name: 'Activer le micro' })).toBeVisible();
  await expectNoMore(nurse, 'loudness');
  await press(doctor, 'Activer le micro');
  await expectMore(nurse, 'loudness');

  await press(doctor, 'Couper la caméra');
  await expect(otherPicture(nurse)).toBeHidden();
  await expect(nurse.getByText('Appel audio en cours')).toBeVisible();
  await press(doctor, 'Activer la caméra');
  await expect(otherPicture(nurse)).toBeVisible();
  await press(doctor, 'Changer de caméra');
  await expect(doctor.locator('[aria-busy=true]')).toHaveCount(0);
  await expectMore(nurse, 'frames');

  await press(doctor, 'Raccrocher');
  await expect(doctor.getByTestId('said')).toContainText('micro fermé, raccroché');
  await expect(nurse.getByText("En attente de l'autre personne…")).toBeVisible();

  await show(phones[0], second);
  await expect(nurse.getByText(/^Vous avez rejoint cet appel sur une autre page/)).toBeVisible();
  await expect(nurse.getByRole('button')).toHaveText(['Raccrocher']);
});

test('a line that is lost for ten seconds comes back, and a weak one carries the voice first', async ({
  phones,
  sandbox,
}) => {
  const line = new Line();
  await line.lay(phones[0]);
  const [first, second] = await placesInCall(sandbox);
  const doctor = await show(phones[0], { ...first, standalone: true });
  const nurse = await show(phones[1], { ...second, standalone: true });
  for (const page of [doctor, nurse]) await expectMore(page, 'frames');

  line.lost = 1;
  await phones[0].setOffline(true);
  const notice = /^Le réseau est coupé/;
  for (const page of [doctor, nurse]) await expect(page.getByText(notice)).toBeVisible({ timeout: 9_000 });
  await doctor.waitForTimeout(4_000);
  line.lost = 0;
  await phones[0].setOffline(false);
  for (const page of [doctor, nurse]) {
    await expect(page.getByText(notice)).toBeHidden({ timeout: 20_000 });
    await expectMore(page, 'frames');
    await expectMore(page, 'loudness');
  }

  // The voice goes first where the line can't carry both.
  line.lost = 0.3;
  const waiting = /^Le réseau est faible/;
  await expect(doctor.getByText(/votre image attend/)).toBeVisible({ timeout: 30_000 });
  await expect(otherPicture(nurse)).toBeHidden();
  line.lost = 0;
  // A machine that is busy may take the picture away once more; then she presses again.
  await expect(async () => {
    const camera = button(doctor, 'Activer la caméra');
    if (await camera.isVisible()) await camera.click();
    await expect(otherPicture(nurse)).toBeVisible({ timeout: 10_000 });
  }).toPass({ timeout: 60_000 });
  await expect(doctor.getByText(waiting)).toBeHidden({ timeout: 30_000 });

  // Nobody who hangs up waits for the network.
  line.lost = 1;
  await phones[0].setOffline(true);
  await press(doctor, 'Raccrocher');
  await expect(doctor.getByTestId('said')).toContainText('raccroché', { timeout: 4_000 });
  line.close();
});

test('a refused camera costs only the picture, and the call goes on under another page', async ({
  phones,
  sandbox,
}) => {
  await phones[0].clearPermissions();
  await phones[0].grantPermissions(['microphone']);
  const [first, second] = await placesInCall(sandbox);
  const doctor = await show(phones[0], first);
  const nurse = await show(phones[1], second);
  await expect(doctor.getByText(/^La caméra ne répond pas/)).toBeVisible({ timeout: 30_000 });
  await expect(doctor.getByRole('button', { name: 'Activer la caméra' })).toBeVisible();
  await expect(nurse.getByText('Appel audio en cours')).toBeVisible();
  await expectMore(nurse, 'loudness');

  await doctor.evaluate('coverPage()');
  await expect(otherPicture(doctor)).toBeHidden();
  for (const page of [nurse, doctor]) await expectMore(page, 'loudness');
  await doctor.goBack();
  await expect(otherPicture(doctor)).toBeVisible();
  await expectMore(doctor, 'frames');

  // Where the call ends meanwhile, nobody is heard any longer.
  await doctor.evaluate('coverPage()');
  await doctor.evaluate('show(null)');
  await expectNoMore(nurse, 'loudness');
});

test('an audio call starts at the ear, and its sound moves to the loudspeaker even while muted', async ({
  phones,
  sandbox,
}) => {
  // As Android names its microphones, beside each of which the sound comes out.
  await phones[0].addInitScript(() => {
    const { enumerateDevices } = navigator.mediaDevices;
    navigator.mediaDevices.enumerateDevices = async function () {
      const names = ['Speakerphone', 'Headset earpiece'];
      const devices = await enumerateDevices.call(this);
      return devices.map(({ kind, deviceId, groupId }) => {
        const label = kind === 'audioinput' && deviceId !== 'default' ? (names.shift() ?? '') : '';
        return { kind, deviceId, groupId, label } as MediaDeviceInfo;
      });
    };
  });
  const [first, second] = await placesInCall(sandbox);
  const doctor = await show(phones[0], { ...first, audioOnly: true, standalone: true });
  const nurse = await show(phones[1], { ...second, audioOnly: true });
  await press(doctor, 'Couper le micro');
  await press(doctor, 'Haut-parleur');
  await expect(doctor.getByRole('button', { name: 'Écouteur' })).toBeVisible();
  await expect(doctor.getByRole('button', { name: 'Activer le micro' })).toBeVisible();
  await expectNoMore(nurse, 'loudness');
  await press(doctor, 'Activer le micro');
  await expectMore(nurse, 'loudness');
  await expect(doctor.getByRole('button', { name: /caméra/ })).toBeHidden();
});

test('a call that fails says so beside the red button, and several people stand in a grid', async ({
  phones: [phone],
  sandbox,
}) => {
  const nowhere = { serverUrl: 'ws://127.0.0.1:9', accessToken: 'none' };
  const failure = /^Connexion à l'appel impossible/;
  for (const standalone of [true, false]) {
    const page = await show(phone, { ...nowhere, standalone });
    await expect(page.getByText(failure)).toBeVisible({ timeout: 30_000 });
    await expect(page.getByRole('button')).toHaveCount(1);
    await press(page, 'Raccrocher');
    await expect(page.getByTestId('said')).toContainText('raccroché');
  }

  const [place] = await placesInCall(sandbox);
  await phone.clearPermissions();
  const page = await show(phone, place);
  await expect(page.getByText(/^Tuvela n'a pas le droit d'utiliser le micro/)).toBeVisible({
    timeout: 30_000,
  });
  await page.evaluate('show({ pictures: 9 })');
  await expect(otherPicture(page)).toHaveCount(8);
});
