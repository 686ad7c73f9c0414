import { enter, expect, test, unlock } from '../tuvela';

test('a consultation opens by itself, also after the network has failed for a while', async ({ page }) => {
  let isOpen = false;
  let isCut = false;
  await page.route('**/rpc/my_upcoming_consultations', async (route) => {
    if (isCut) return route.abort();
    const reply = await route.fetch();
    const [, tomorrow] = await reply.json();
    return route.fulfill({ json: [{ ...tomorrow, can_start: isOpen }] });
  });
  await page.clock.install();
  await enter(page, 'patient');
  const panel = page.locator('section').filter({ hasText: 'Consultations à venir' }).last();
  await expect(panel).toContainText('Mukendi Ilunga Sarah');
  const join = panel.getByRole('button', { name: 'Rejoindre la consultation' });
  await panel.getByText('Mukendi Ilunga Sarah').click();
  await expect(join).toBeDisabled();

  isCut = true;
  await page.clock.runFor(32_000);
  await expect(panel).toContainText('Mukendi Ilunga Sarah');
  isCut = false;
  isOpen = true;
  await page.clock.runFor(32_000);
  await expect(join).toBeEnabled();
  await expect(panel).not.toContainText('une heure avant');
  await join.click();
  await expect(page).toHaveURL(/#\/teleconsult\/[\w-]+$/);
});

test('what could not be read claims nothing, and comes when the list is pulled down', async ({ page }) => {
  const reads = /measurements\?|my_care_doctors/;
  const failed: string[] = [];
  await page.route(reads, async (route) => {
    await route.abort();
    failed.push(reads.exec(route.request().url())?.[0] ?? '');
  });
  await enter(page, 'patient');
  const vitalSigns = page.locator('section').filter({ hasText: 'Mes signes vitaux' }).last();
  await vitalSigns.scrollIntoViewIfNeeded();
  await page.getByRole('heading', { name: 'Mes médecins' }).scrollIntoViewIfNeeded();
  // Each is tried once more by itself.
  const triedAgain = () => new Set(failed.filter((read, index) => failed.indexOf(read) < index)).size;
  await expect.poll(triedAgain).toBe(2);
  await expect(page.getByText(/Aucune mesure|aucun médecin/)).toHaveCount(0);

  await page.unroute(reads);
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(vitalSigns).toContainText('128/82 mmHg');
  await expect(vitalSigns).toContainText('69.1 kg');
  await expect(page.getByText('Hôpital Elikya').first()).toBeVisible();
});

test('answers that come late push nothing away', async ({ page }) => {
  await enter(page, 'patient');
  const dose = page.getByRole('button', { name: /Amlodipine/ });
  const below = page.getByRole('heading', { name: 'Mes services' });
  const top = async () => Math.round((await below.boundingBox())?.y ?? 0);
  await expect(dose).toBeVisible();
  await expect(page.getByText('Mukendi Ilunga Sarah').first()).toBeVisible();
  const settled = await top();

  let answer = () => {};
  const held = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route(/medication_doses\?|my_upcoming_consultations/, async (route) => {
    await held;
    await route.continue();
  });
  await page.reload();
  await unlock(page);
  await expect.poll(top).toBe(settled);
  await expect(dose).toHaveCount(0);
  answer();
  await expect(dose).toBeVisible();
  expect(await top()).toBe(settled);
});
