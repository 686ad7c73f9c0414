import type { Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { decide } from '../../sandbox/engine/test_client';
import { anotherPhone, enter, expect, open, test, unlock } from '../tuvela';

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
  await page.getByRole('button', { name: 'Actions du message' }).last().click();
  await page.getByRole('button', { name: 'Retirer le message' }).click();
  await expect(bubble(page, 'Message retiré')).toBeVisible();
  await expect(bubble(nurse, 'Message retiré')).toBeVisible();
});
