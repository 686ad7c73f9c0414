import { enter, expect, open, signIn, test, unlock } from '../tuvela';

const kinds = [
  'patient',
  'doctor',
  'nurse',
  'midwife',
  'paramedic',
  'hospital',
  'pharmacy',
  'laboratory',
  'ambulance',
  'insurance',
];

test('every kind of account finds its home', async ({ page }) => {
  for (const kind of kinds) {
    await enter(page, kind);
    await expect(page).toHaveURL(/#\/$/);
    await page.evaluate(() => localStorage.clear());
    await page.reload();
  }
});

const unfinished = [
  { answer: { account_kind: 'PATIENT' }, place: '/onboarding/profile' },
  { answer: { account_kind: 'PATIENT', patient_id: 'p', identity_status: 'SUBMITTED' }, place: '/identity' },
  { answer: { account_kind: 'DOCTOR' }, place: '/register-finish' },
  { answer: { account_kind: 'PHARMACY', org_id: 'o', approved: false }, place: '/application' },
];

test('an unfinished account is taken to what it lacks', async ({ page }) => {
  let answer = {};
  await page.route('**/rpc/my_onboarding_state', (route) => route.fulfill({ json: answer }));
  for (const { answer: next, place } of unfinished) {
    answer = next;
    await signIn(page, 'patient');
    await expect(page).toHaveURL(new RegExp(`#${place}$`));
    await page.evaluate(() => localStorage.clear());
    await page.reload();
  }
});

test('a reload and a link keep their location, and back leads up from there', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/records/timeline');
  // In the same moment: the browser is still taking the steps that lead there.
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Consultation de suivi, tension artérielle').first()).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL(/#\/records$/);
  await page.goBack();
  await expect(page).toHaveURL(/#\/$/);
});

test('an address that is opened while the browser still goes back is where one ends', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/records/timeline');
  await page
    .getByRole('button', { name: 'Retour' })
    .first()
    .evaluate((back: HTMLElement) => {
      back.click();
      location.hash = '#/appointments';
    });
  await expect(page.getByRole('button', { name: 'Prendre rendez-vous' }).first()).toBeVisible();
  await expect(page).toHaveURL(/#\/appointments$/);
  await page.goBack();
  await expect(page).toHaveURL(/#\/records$/);
});

test('what opens while a busy phone still goes back stays open', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/medications');
  const report = page.getByRole('button', { name: 'Signaler un effet indésirable' });
  const dialog = page.getByRole('dialog');
  await report.click();
  const arrival = await page.evaluateHandle(() => {
    const traverseTo = navigation.traverseTo.bind(navigation);
    navigation.traverseTo = (key) => {
      const late = new Promise((done) => setTimeout(done, 1300)).then(() => traverseTo(key).finished);
      return { committed: late, finished: late } as NavigationResult;
    };
    return { arrived: new Promise((done) => addEventListener('popstate', done, { once: true })) };
  });
  await dialog.getByRole('button', { name: 'Annuler' }).click();
  await report.click();
  await arrival.evaluate(({ arrived }) => arrived.then(() => {}));
  await expect(dialog).toBeVisible();
  await expect.poll(() => page.evaluate(() => history.state.step)).toBe(2);
  await page.goBack();
  await expect(dialog).toBeHidden();
  await expect(page).toHaveURL(/medications$/);
});

test("the browser's back and the arrow are one road", async ({ page }) => {
  await enter(page, 'patient');
  await page.getByRole('button', { name: 'Messages' }).click();
  await page.getByRole('button', { name: 'Profil' }).click();
  await open(page, '/notifications');
  await page.getByRole('button', { name: 'Retour' }).click();
  await expect(page).toHaveURL(/#\/profile$/);
  await page.goBack();
  await expect(page).toHaveURL(/#\/connect$/);
  await page.goBack();
  await expect(page).toHaveURL(/#\/$/);
  expect(await page.evaluate(() => history.state.step)).toBe(0);
});

test('what is typed stays while pages and dialogs open over it', async ({ page }) => {
  await enter(page, 'doctor');
  await open(page, '/application');
  const hours = page.getByLabel('Jours et horaires de consultation');
  await hours.fill('09:00 – 17:00');
  for (const leave of [() => page.goBack(), () => page.getByRole('button', { name: 'Retour' }).click()]) {
    await page.getByRole('button', { name: 'Sécurité du compte' }).dblclick();
    await expect(page.getByRole('heading', { name: 'Second facteur' })).toBeVisible();
    await expect(hours).toBeHidden();
    await leave();
    await expect(hours).toHaveValue('09:00 – 17:00');
  }

  const dialog = page.getByRole('dialog');
  for (const leave of [() => page.goBack(), () => page.keyboard.press('Escape')]) {
    await page.getByRole('button', { name: 'Déclarer un établissement' }).click();
    await expect(dialog).toBeVisible();
    await leave();
    await expect(dialog).toBeHidden();
    await expect(hours).toHaveValue('09:00 – 17:00');
  }
});

test('a page shows as soon as its file is there', async ({ page }) => {
  await page.clock.install();
  await enter(page, 'patient');
  // No time passes: whoever waits for a clock before it shows what has arrived never does.
  await page.clock.pauseAt(Date.now() + 60_000);
  await open(page, '/legal');
  await expect(page.getByRole('heading', { level: 1, name: 'Conditions et confidentialité' })).toBeVisible();
});

test('an address that leads nowhere says so', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/nowhere');
  await page.getByRole('button', { name: "Aller à l'accueil" }).click();
  await expect(page).toHaveURL(/#\/$/);
});

test('a second tap does nothing where a list has moved up under the finger', async ({ page }) => {
  await open(page, '/welcome');
  await expect(page.getByRole('button').first()).toBeVisible();
  // Two cards with the same button: the one that is pressed goes away, and the other one takes its place.
  await page.evaluate(() => {
    const list = document.createElement('dialog');
    for (const medicine of ['Warfarine', 'Digoxine']) {
      const card = document.createElement('p');
      const taken = document.createElement('button');
      taken.textContent = 'Pris';
      taken.onclick = () => card.remove();
      card.append(medicine, taken);
      list.append(card);
    }
    document.body.append(list);
    list.showModal();
  });
  const { x, y } = (await page.getByRole('button', { name: 'Pris' }).first().boundingBox()) ?? { x: 0, y: 0 };
  await page.touchscreen.tap(x + 5, y + 5);
  await expect(page.getByText('Warfarine')).toBeHidden();
  await page.touchscreen.tap(x + 5, y + 5);
  await expect(page.getByText('Digoxine')).toBeVisible();
});
