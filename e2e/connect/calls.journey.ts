import type { Page } from '@playwright/test';
import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { press } from '../filling_in';
import { anotherPhone, test as base, enter, expect, open } from '../tuvela';

const staff = seedConversationId('DOCTOR NURSE');

/** The doctor's phone, and the nurse's. */
const test = base.extend<{ nurse: Page }>({
  nurse: async ({ browser, sandbox }, use) => {
    const phone = await anotherPhone(browser, sandbox);
    await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
    const page = await phone.newPage();
    await enter(page, 'nurse');
    await use(page);
    await phone.close();
  },
});

const says = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible();
const rings = (page: Page) => expect(page.getByRole('button', { name: 'Répondre' })).toBeVisible();
const ringsNoMore = (page: Page) => expect(page.getByRole('button', { name: 'Répondre' })).toBeHidden();

test('a call that is declined, given up or missed says so on both phones', async ({ page, nurse }) => {
  await enter(page, 'doctor');
  await open(page, `/connect/${staff}`);
  await press(page, 'Appel audio');
  await rings(nurse);
  await expect(nurse.getByRole('main').getByText('Tshimanga Kalala Patrick')).toBeVisible();
  await says(page, 'Ça sonne…');
  await press(nurse, 'Refuser');
  await ringsNoMore(nurse);
  await says(page, 'Appel refusé');
  await expect(page.getByLabel('Votre message')).toBeVisible();
  await says(page, 'Sans réponse');

  await press(page, 'Appel vidéo');
  await rings(nurse);
  await press(page, 'Raccrocher');
  await says(nurse, 'Appel terminé');
  await ringsNoMore(nurse);
  await open(nurse, `/connect/${staff}`);
  await says(nurse, 'Appel vidéo manqué');
});
