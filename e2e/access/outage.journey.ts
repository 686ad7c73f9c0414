import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { startSandbox } from '../../sandbox/server';
import { decide, signedInDevice } from '../../sandbox/test_client';
import { trigger } from '../emergency/call_for_help';
import { press } from '../filling_in';
import { test as base, enter, expect, open, unlock } from '../tuvela';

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
test.describe.configure({ timeout: 150_000 });

const conversation = seedConversationId('PATIENT DOCTOR');
const endToken = () => {
  ahead = 3_700_000;
};

for (const illness of ['busy', 'slow_statements', 'too_many_requests', 'gateway_page']) {
  test(`${illness}: whoever opens the application stays signed in, reads and writes`, async ({
    page,
    sandbox,
  }) => {
    await enter(page, 'patient');
    await open(page, '/connect');
    const doctor = page.getByRole('button', { name: /Suivi de la tension/ });
    await expect(doctor).toBeVisible();

    await decide(sandbox, 'make_ill', illness, { seconds: '2' });
    endToken();
    await page.reload();
    await unlock(page);
    await doctor.click();
    await page.getByLabel('Votre message').fill('Je vais mieux.');
    await press(page, 'Envoyer');
    await expect(page.getByText('En attente de réseau')).toBeVisible();
    // Left alone, the application asks again and again whether it may go on.
    await page.waitForResponse('**/rpc/register_session');

    await decide(sandbox, 'make_ill', 'well');
    await expect(page.getByText('En attente de réseau')).toBeHidden({ timeout: 60_000 });
    const other = await signedInDevice(sandbox, 'doctor');
    const newest = { p_conv: conversation, p_before: null, p_before_id: null, p_limit: 10 };
    const messages = (await other.call('read_conversation', newest)) ?? [];
    expect(messages.filter(({ body }) => body === 'Je vais mieux.')).toHaveLength(1);
  });
}

test('what is written during an outage leaves soon after it, also with a token that has ended meanwhile', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, `/connect/${conversation}`);
  await expect(page.getByText('Merci docteur !')).toBeVisible();
  await decide(sandbox, 'make_ill', 'busy');
  endToken();
  await page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('tuvela.session') ?? '{}');
    localStorage.setItem('tuvela.session', JSON.stringify({ ...session, expires_at: 1 }));
  });
  await page.getByLabel('Votre message').fill('Je vais mieux.');
  await press(page, 'Envoyer');
  await expect(page.getByText('En attente de réseau')).toBeVisible({ timeout: 60_000 });
  // The pauses between its tries grow.
  for (let tries = 0; tries < 8; tries += 1) {
    await page.waitForResponse('**/token?grant_type=refresh_token', { timeout: 60_000 });
  }
  await decide(sandbox, 'make_ill', 'well');
  await expect(page.getByText('En attente de réseau')).toBeHidden({ timeout: 20_000 });
});

test('with two tabs open, a slow renewal signs out neither', async ({ page, context, sandbox }) => {
  await enter(page, 'patient');
  const other = await context.newPage();
  await open(other, '/profile');
  await unlock(other);
  await decide(sandbox, 'make_ill', 'slow_renewals', { seconds: '7' });
  await page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('tuvela.session') ?? '{}');
    localStorage.setItem('tuvela.session', JSON.stringify({ ...session, expires_at: 1 }));
  });
  const tabs = [page, other];
  await Promise.all(tabs.map((tab) => open(tab, '/notifications')));
  for (const tab of tabs) {
    await expect(tab.getByRole('button', { name: 'Tout marquer comme lu' })).toBeVisible({ timeout: 60_000 });
  }
});

test('a phone whose clock was put back by a day calls for help', async ({ page, context }) => {
  await context.setGeolocation({ latitude: -4.3033, longitude: 15.3105 });
  await enter(page, 'patient');
  await page.clock.setSystemTime(Date.now() - 86_400_000);
  endToken();
  await page.getByRole('button', { name: 'Urgence', exact: true }).first().click();
  await trigger(page);
  await expect(page.getByRole('button', { name: "Annuler l'urgence" })).toBeVisible();
});
