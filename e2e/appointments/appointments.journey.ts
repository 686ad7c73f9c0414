import type { Page } from '@playwright/test';
import { press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test } from '../tuvela';

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

const freeDay = (page: Page) => page.getByRole('button', { name: /créneaux libres/ }).last();
const slots = (page: Page) => page.getByRole('button', { name: /^\d\d:\d\d$/ });

/** Chooses a doctor and the last day of the calendar on which she is free. */
async function findSlots(page: Page, doctor: string): Promise<void> {
  await open(page, '/appointment-book');
  await page.getByRole('button', { name: new RegExp(doctor) }).click();
  await freeDay(page).click();
  await expect(slots(page).first()).toBeVisible();
}

test('a slot that somebody else took in the meantime is gone, and one’s own isn’t taken for it', async ({
  page,
  sandbox,
  browser,
}) => {
  const other = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, 'patient');
  await enter(other, 'paramedic');
  await findSlots(page, 'Tshimanga');
  await findSlots(other, 'Tshimanga');
  const first = (await slots(page).first().textContent()) ?? '';

  await press(other, first);
  await press(other, 'Envoyer la demande');
  await expect(other.getByText("Demande envoyée. Le médecin doit l'accepter.")).toBeVisible();

  await press(page, first);
  await page.getByRole('textbox', { name: 'Motif (facultatif)' }).fill('Toux');
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText("Ce créneau n'est plus disponible.");
  await press(page, 'Annuler');
  await expect(slots(page).first()).not.toHaveText(first);

  await slots(page).first().click();
  await page.route('**/rpc/request_appointment', loseAnswer, { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText("Demande envoyée. Le médecin doit l'accepter.")).toBeVisible();
});
