import type { Page } from '@playwright/test';
import { anotherPhone, comeHomeAgain, enter, expect, open, test, unlock, untilOpensOffline } from '../tuvela';

test('a patient finds her next appointment, her messages and what the operator announces', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'patient');
  await expect(page.getByRole('button', { name: /^Connect 2 non lus$/ })).toBeVisible();
  await expect(page.getByText('Maintenance en cours')).toHaveCount(0);
  // What waits for her now stands above everything else.
  await expect(page.getByRole('button', { name: /Amlodipine/ })).toBeInViewport({ ratio: 1 });
  const toConfirm = page.getByRole('button', { name: /^À confirmer pour un proche/ });
  await expect(toConfirm).toBeInViewport({ ratio: 1 });
  const appointment = page.getByRole('button', { name: /^Prochain rendez-vous/ });
  const later = (await toConfirm.textContent()) ?? '';
  // At its hour she can still confirm it, and reads what comes next all the same.
  await page.route(/\/appointments\?/, async (route) => {
    const response = await route.fetch();
    const begun = new Date(Date.now() - 300_000).toISOString();
    const rows: { status: string }[] = await response.json();
    const json = rows.map((row) => (row.status === 'accepted' ? { ...row, starts_at: begun } : row));
    await route.fulfill({ response, json });
  });
  // Nobody takes two medicines from here: they may hold the same.
  await page.route(/\/medication_doses\?/, async (route) => {
    const response = await route.fetch();
    const rows: { status: string; scheduled_at: string }[] = await response.json();
    const isNext = ({ status, scheduled_at }: (typeof rows)[number]) =>
      status === 'SCHEDULED' && Date.parse(scheduled_at) < Date.now() + 2 * 3_600_000;
    const scheduled_at = new Date().toISOString();
    await route.fulfill({
      response,
      json: rows.map((row) => (isNext(row) ? { ...row, scheduled_at } : row)),
    });
  });
  await comeHomeAgain(page);
  await expect(toConfirm).not.toHaveText(later);
  await expect(appointment).toBeVisible();
  await expect(
    page.getByRole('button', { name: /^À prendre maintenant.*\d\d:\d\d • 2 médicaments/ }),
  ).toBeVisible();
  await page.unroute(/\/appointments\?/);
  await page.unroute(/\/medication_doses\?/);

  const operator = await browser.newPage();
  await operator.goto(`${sandbox.url}/operator`);
  await operator.getByLabel('Message in French').fill('Nous installons une nouvelle version.');
  await operator.getByLabel('Minutes it will last', { exact: true }).fill('45');
  await operator.getByRole('button', { name: 'Declare a maintenance' }).click();
  await operator.close();

  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  const notice = page.locator('section', { hasText: 'Maintenance en cours' }).last();
  await expect(notice).toContainText('Nous installons une nouvelle version.');
  await expect(notice).toContainText(/Fin prévue vers \d\d:\d\d\./);
  await expect(notice).toContainText('Les urgences restent disponibles à tout moment.');

  await expect(appointment).toContainText(/(Aujourd'hui|Demain) • \d\d:\d\d • Vidéo/);
  await appointment.click();
  await expect(page).toHaveURL(/#\/appointments$/);
});

test('a nurse looks after her own health and goes back to work', async ({ page }) => {
  await enter(page, 'nurse');
  await expect(page.getByRole('button', { name: /^2 Alertes de patients/ })).toBeInViewport({ ratio: 1 });
  await page.getByRole('button', { name: /^3 Tâches à faire/ }).click();
  await expect(page.getByRole('radio', { name: 'À faire' })).toBeChecked();
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(3);
  await page.goBack();
  await page.getByRole('button', { name: 'Mon espace santé' }).click();
  await expect(page.getByText('Vous êtes dans votre espace santé personnel (patient).')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Médecin généraliste : demande envoyée/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Mon cycle' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Soins à faire' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Espace pro' }).first().click();
  await expect(page.getByRole('button', { name: 'Soins à faire' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Mon cycle' })).toHaveCount(0);
});

test('the choice of a general doctor opens by itself once after each start, for everybody on the phone', async ({
  page,
}) => {
  await enter(page, 'midwife');
  await page.evaluate(() => localStorage.setItem('tuvela.locale', 'en'));
  const card = page.getByRole('button', { name: /^Choose your general doctor \(required\)/ });
  const ownSpace = page.getByRole('button', { name: 'My health space' });
  // The second time as for somebody else: the phone holds nothing that keeps her from it.
  for (const start of ['first', 'second']) {
    await page.reload();
    await unlock(page);
    await ownSpace.click();
    await expect(page, start).toHaveURL(/#\/choose-doctor$/);
    await page.goBack();
    await page.getByRole('button', { name: 'Pro space' }).first().click();
    await ownSpace.click();
    await expect(card).toBeVisible();
    await expect(page).toHaveURL(/#\/$/);
  }
});

test('at its hour a consultation stands above everything else at home, and so does a danger', async ({
  page,
}) => {
  const consultation = { id: 'a', mode: 'VIDEO', other: 'Dr Mukendi', can_start: true, started: true };
  await page.route('**/rpc/my_upcoming_consultations', (route) =>
    route.fulfill({ json: [{ ...consultation, starts_at: new Date().toISOString() }] }),
  );
  const alert = { id: 'b', type: 'HEART_RATE', value: 170, unit: 'bpm', severity: 'URGENT' };
  let alerts = [{ ...alert, created_at: new Date().toISOString() }];
  await page.route('**/rpc/patient_measurement_alerts', (route) => route.fulfill({ json: alerts }));
  await enter(page, 'patient');
  const lines = page.getByRole('button', { name: /^(Mesure préoccupante|Téléconsultation maintenant)/ });
  await expect(lines).toHaveCount(2);
  await expect(lines.last()).toBeInViewport({ ratio: 1 });
  await expect(lines.last()).toContainText('Le médecin a commencé');
  await lines.first().click();
  await expect(page.getByText(/contactez un professionnel maintenant/).first()).toBeVisible();
  alerts = [];
  await page.reload();
  await unlock(page);
  await open(page, '/');
  await expect(lines).toHaveCount(1);
  await lines.click();
  await expect(page).toHaveURL(/#\/teleconsult\/a$/);
});

/** Asked at each start, whatever page opens, and read ahead once nothing else is asked. */
const askedAtStart = [
  'register_session',
  'current_user_id',
  'my_onboarding_state',
  'register_push_token',
  'call_participants',
  'record_overview',
];

function addUpJumps() {
  Object.assign(window, { jumped: 0 });
  new PerformanceObserver((list) => {
    for (const shift of list.getEntries() as (PerformanceEntry & { value: number })[])
      Object.assign(window, { jumped: Reflect.get(window, 'jumped') + shift.value });
  }).observe({ type: 'layout-shift' });
}

const jumpsOn = (page: Page) => page.evaluate(() => Reflect.get(window, 'jumped'));

test('the home page asks the backend sixteen things, each once, and nothing on it jumps', async ({
  page,
}) => {
  await enter(page, 'patient');
  await expect(page.getByRole('button', { name: /Amlodipine/ })).toBeVisible();
  // What this first visit still asks for is no question of the next one.
  await page.waitForLoadState('networkidle');
  const asked: string[] = [];
  page.on('request', (request) => {
    const [, read] = /\/backend\/rest\/v1\/(?:rpc\/)?(\w+)/.exec(request.url()) ?? [];
    if (read && !askedAtStart.includes(read)) asked.push(read);
  });
  await page.addInitScript(addUpJumps);
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('button', { name: /Amlodipine/ })).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(asked).toEqual([...new Set(asked)]);
  expect(asked.length).toBeLessThanOrEqual(16);
  expect(await jumpsOn(page)).toBeLessThan(0.01);
});

test('whoever serves in a pharmacy, drives an ambulance or runs a hospital finds at home what waits there', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'odile');
  await page.getByRole('button', { name: /Nouvelles commandes/ }).click();
  await expect(page.getByRole('heading', { name: 'Kapinga Mbombo Astrid' }).first()).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Pharmacie', exact: true }).click();
  await expect(page.getByLabel(/^Code de l'ordonnance/)).toBeVisible();

  const driver = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(driver, 'alain');
  await driver.getByRole('button', { name: /Transports à organiser/ }).click();
  await expect(driver.getByRole('button', { name: /Séance de dialyse/ })).toBeVisible();

  // Many hospitals have no account of their own.
  const manager = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(manager, 'pascaline');
  await manager.getByRole('button', { name: /Factures à compléter/ }).click();
  await expect(manager.getByRole('tab', { selected: true })).toHaveText('Factures');
  await expect(manager.getByText(/^HE-0121/)).toBeVisible();
});

test('on a new phone what waits for a nurse pushes away nothing that she is about to press', async ({
  page,
}) => {
  await page.addInitScript(addUpJumps);
  await enter(page, 'nurse');
  await expect(page.getByRole('button', { name: /Alertes de patients/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Mon service' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  // The page on which she chooses her code moves a little too.
  expect(await jumpsOn(page)).toBeLessThan(0.05);
});

test('a doctor whose data could not be read still has the tools, and is told nothing untrue', async ({
  page,
}) => {
  await page.route(/my_home_summary|notifications\?|appointments\?/, (route) => route.abort());
  await enter(page, 'doctor');
  await expect(page.getByRole('button', { name: 'Mes patients' })).toBeVisible();
  // Each read is tried once more by itself.
  await expect(page.getByRole('heading', { name: "Aujourd'hui" })).toHaveCount(0, { timeout: 10_000 });
  await expect(page.getByText(/Aucun rendez-vous|Aucune activité|Non certifié|^Patient$/)).toHaveCount(0);
});

test('a doctor without a network isn’t kept waiting for work that can’t come', async ({ page, context }) => {
  await enter(page, 'doctor');
  const work = page.getByRole('button', { name: /^2 Alertes de patients/ });
  await expect(work).toBeVisible();
  await untilOpensOffline(page);
  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  // The room in which the work has stood is free again.
  await expect(page.getByRole('button', { name: /^Tshimanga Kalala Patrick/ })).toBeInViewport({ ratio: 1 });
  await context.setOffline(false);
  await expect(work).toBeVisible();
});
