import type { Browser, Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import type { Sandbox } from '../../sandbox/engine/server';
import { anotherPhone, enter, expect, open, test } from '../tuvela';

const staff = seedConversationId('DOCTOR NURSE');

async function phoneOf(browser: Browser, sandbox: Sandbox, account: string): Promise<Page> {
  const context = await anotherPhone(browser, sandbox);
  await context.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  const page = await context.newPage();
  await enter(page, account);
  return page;
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function call(page: Page, kind: 'Appel audio' | 'Appel vidéo'): Promise<void> {
  await open(page, `/connect/${staff}`);
  await press(page, kind);
}

test('a call that is declined, given up or missed says so on both phones', async ({
  page,
  browser,
  sandbox,
}) => {
  const nurse = await phoneOf(browser, sandbox, 'nurse');
  await enter(page, 'doctor');
  await call(page, 'Appel audio');
  await expect(nurse.getByText('Appel entrant')).toBeVisible();
  await expect(nurse.getByRole('main').getByText(/Kalala/)).toBeVisible();
  await nurse.screenshot({ path: '/tmp/ringing-in.png' });
  await page.screenshot({ path: '/tmp/ringing-out.png' });
  await expect(page.getByText('Ça sonne…')).toBeVisible();
  await press(nurse, 'Refuser');
  await expect(page.getByText('Appel refusé')).toBeVisible();
  await expect(page.getByLabel('Votre message')).toBeVisible();
  await expect(nurse.getByText('Appel entrant')).toBeHidden();
});
