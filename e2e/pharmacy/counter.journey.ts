import type { Browser, Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { seedShopProductId } from '../../sandbox/pharmacy/stock_seeds';
import type { Sandbox } from '../../sandbox/server';
import { decide, signedInDevice } from '../../sandbox/test_client';
import { button, choice, field, fill, press } from '../filling_in';
import { scanWithScanner } from '../scanner';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';
import { chooseLot, codeField, desk, openDesk } from './prescription_steps';

const p_org = seedId('organisation PHARMACY');

/** What the patient's code holds, by her name, as the operator's page lists it. */
async function codeOf({ url }: Sandbox, patient: string, medicine: string): Promise<string> {
  const codes: { code: string; patient: string; medicines: string; valid_until: string }[] = await (
    await fetch(`${url}/operator/prescription_codes`)
  ).json();
  const today = new Date().toISOString().slice(0, 10);
  const found = codes.find(
    (each) =>
      each.patient.includes(patient) && each.medicines.includes(medicine) && each.valid_until >= today,
  );
  if (!found) throw new Error(`${patient} has no prescription of ${medicine}`);
  return found.code;
}

async function counterOf(browser: Browser, sandbox: Sandbox, account: string): Promise<Page> {
  const page = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, account);
  await openDesk(page);
  return page;
}

const line = (page: Page, name: string) => page.getByRole('checkbox', { name: new RegExp(`^${name}`) });

test('a prescription is sold in part from the stock, opened again, and the rest is sold', async ({
  page,
  sandbox,
}) => {
  const dispensed: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/rpc/dispense_prescription')) dispensed.push(request.postData() ?? '');
  });
  await enter(page, 'pharmacy');
  await openDesk(page);
  await scanWithScanner(page, 'rien');
  await expect(page.getByRole('alert')).toContainText('Ordonnance non délivrable : NOT_FOUND');
  await scanWithScanner(page, await codeOf(sandbox, 'Grâce', 'Amoxicilline'));
  await expect(page.getByText('Nsimba Makiese Grâce (né(e) en ')).toBeVisible();

  // The next code is in the field already: what is on the screen is still sold with its own.
  await page.keyboard.type('AAAA');
  await expect(codeField(page)).toHaveValue('AAAA');
  await chooseLot(page, 0);
  const dispense = page.getByRole('button', { name: 'Délivrer', exact: true });
  await field(page, 'Quantité').fill('1,5,');
  await expect(dispense).toBeDisabled();
  await field(page, 'Quantité').fill('1,5');
  await field(page, 'Quantité').press('Enter');
  expect(dispensed).toEqual([]);
  await page.route('**/rpc/dispense_prescription', loseAnswer, { times: 1 });
  await dispense.click();
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText('Connexion impossible');
  await dispense.click();
  await expect(page.getByText('Délivrance enregistrée.')).toBeVisible();
  await expect(page.getByText('reste à délivrer : 28.5')).toBeVisible();
  expect(dispensed).toHaveLength(1);
  expect(dispensed[0]).toContain('"quantity":1.5');

  await chooseLot(page, 1);
  await dispense.click();
  await expect(page.getByText('Déjà vendu')).toHaveCount(1);
  // Of what was taken from the stock, the rest isn't sold unless somebody says so.
  await expect(line(page, 'Paracétamol')).not.toBeChecked();
  await line(page, 'Paracétamol').check();
  await line(page, 'Sels de réhydratation').uncheck();
  await page.route('**/rpc/confirm_prescription_sale', (route) => route.abort(), { times: 1 });
  await press(page, 'Confirmer la vente (1)');
  await expect(page.getByText(/^Connexion impossible/)).toBeVisible();
  await press(page, 'Confirmer la vente (1)');
  await expect(page.getByText(/^Vente confirmée/)).toBeVisible();
  await expect(page.getByText('Déjà vendu')).toHaveCount(2);
  await expect(line(page, 'Sels de réhydratation')).not.toBeChecked();
  await expect(page.getByRole('button', { name: 'Confirmer la vente (0)' })).toBeDisabled();
});

test('a stock that can’t be read is told, and a late one asks nothing about the patient before', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'pharmacy');
  await openDesk(page);
  await scanWithScanner(page, await codeOf(sandbox, 'Grâce', 'Amoxicilline'));
  const fromStock = page.getByRole('button', { name: 'Délivrer depuis le stock (lot)' }).first();
  await page.route('**/pharmacy_products?*', (route) => route.abort(), { times: 1 });
  await fromStock.click();
  await expect(page.getByText(/^Connexion impossible/)).toBeVisible();

  let answer = () => {};
  const isLate = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/pharmacy_products?*', async (route) => {
    await isLate;
    await route.continue();
  });
  await fromStock.click();
  await scanWithScanner(page, await codeOf(sandbox, 'Béatrice', 'Paracétamol'));
  await expect(page.getByText('Ngalula Mbuyi Béatrice')).toBeVisible();
  const late = page.waitForResponse(/pharmacy_products/);
  answer();
  await late;
  await page.waitForTimeout(500);
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('two counters sell the last packs at the same moment, and one is told', async ({ browser, sandbox }) => {
  const [owner, assistant] = await Promise.all([
    counterOf(browser, sandbox, 'pharmacy'),
    counterOf(browser, sandbox, 'odile'),
  ]);
  await scanWithScanner(owner, await codeOf(sandbox, 'Grâce', 'Paracétamol'));
  await scanWithScanner(assistant, await codeOf(sandbox, 'Béatrice', 'Paracétamol'));
  for (const counter of [owner, assistant]) {
    await chooseLot(counter, 0);
    // Nobody is led to a lot that expires today: they both choose it.
    const last = counter.locator('label').filter({ hasText: 'DOL-2402' }).getByRole('radio');
    await expect(last).not.toBeChecked();
    await last.check();
  }
  const sell = (counter: Page) => press(counter, 'Délivrer');
  await Promise.all([sell(owner), sell(assistant)]);
  const recorded = (counter: Page) => counter.getByText('Délivrance enregistrée.');
  const refused = (counter: Page) => counter.getByText(/^Ce lot n'en contient plus assez/);
  await expect(recorded(owner).or(refused(owner))).toBeVisible();
  await expect(recorded(assistant).or(refused(assistant))).toBeVisible();
  expect((await refused(owner).count()) + (await refused(assistant).count())).toBe(1);
});

test('what a colleague sells of a prescription meanwhile is not handed out again', async ({
  page,
  sandbox,
}) => {
  const p_token = await codeOf(sandbox, 'Grâce', 'Amoxicilline');
  await enter(page, 'pharmacy');
  await openDesk(page);
  await scanWithScanner(page, p_token);
  await expect(line(page, 'Paracétamol')).toBeChecked();
  // A call in between has taken the page: the same prescription is open again.
  await untilWritten(page, p_token);
  await page.reload();
  await unlock(page);
  await expect(line(page, 'Paracétamol')).toBeChecked();

  const colleague = await signedInDevice(sandbox, 'odile');
  const opened = await colleague.call('pharmacy_open_prescription', { p_token, p_org });
  const sell = (quantity: number) =>
    colleague.call('dispense_prescription', {
      p_token,
      p_org,
      p_lines: [
        {
          item_id: opened?.items?.[0]?.item_id ?? '',
          product_id: seedShopProductId('PARA-500-CP'),
          lot_id: seedId('lot DOL-2409'),
          quantity,
        },
      ],
    });
  await chooseLot(page, 0);
  const refusal = page.getByRole('dialog').getByText(/^C'est plus qu'il ne reste à délivrer/);
  await field(page, 'Quantité').fill('31');
  await press(page, 'Délivrer');
  await expect(refusal).toBeVisible();
  await sell(10);
  await field(page, 'Quantité').fill('30');
  const refusedAgain = page.waitForResponse(/dispense_prescription/);
  await press(page, 'Délivrer');
  expect((await refusedAgain).ok()).toBe(false);
  await expect(refusal).toBeVisible();
  await press(page, 'Annuler');
  await expect(page.getByText('reste à délivrer : 20')).toBeVisible();

  await line(page, 'Paracétamol').check();
  await sell(5);
  await press(page, 'Confirmer la vente (3)');
  await expect(page.getByText(/^Ce médicament vient d'être délivré ailleurs/)).toBeVisible();
  await expect(page.getByText('reste à délivrer : 15')).toBeVisible();

  // Scanned on another visit, it is read again.
  await open(page, '/');
  await sell(5);
  await openDesk(page);
  await scanWithScanner(page, p_token);
  await expect(page.getByText('reste à délivrer : 10')).toBeVisible();
});

test('an order is accepted, ready and handed over, and none is refused without a reason', async ({
  page,
}) => {
  await enter(page, 'pharmacy');
  await open(page, desk);
  await press(page, 'Commandes');
  const order = (status: string) => page.getByRole('listitem').filter({ hasText: status }).first();
  await order('Nouvelle').getByRole('button', { name: 'Refuser' }).click();
  await field(page, /^Motif/).fill(' ab ');
  await expect(page.getByRole('button', { name: 'Continuer' })).toBeDisabled();
  await scanWithScanner(page, '3401560123459');
  await expect(page.getByText(/^Ce code n'a pas été ouvert/)).toBeVisible();
  await expect(field(page, /^Motif/)).toHaveValue(' ab ');
  await field(page, /^Motif/).fill('');
  await press(page, 'Annuler');
  await order('Nouvelle').getByRole('button', { name: 'Accepter' }).click();
  await field(page, /^Message/).fill('Vers 16 h');
  await press(page, 'Continuer');
  await order('Acceptée').getByRole('button', { name: 'Prête' }).click();
  const handedOver = page.getByText('Remise', { exact: true });
  await expect(handedOver).toHaveCount(1);
  // One that was only accepted has a button of that name.
  const ready = page.getByRole('listitem').filter({ hasText: 'Prête', hasNot: button(page, 'Prête') });
  await ready.first().getByRole('button', { name: 'Remise au patient' }).click();
  await expect(handedOver).toHaveCount(2);
});

test('of two pharmacists who answer one order, the second reads what has become of it', async ({
  browser,
  sandbox,
}) => {
  const owner = await counterOf(browser, sandbox, 'pharmacy');
  const colleague = await counterOf(browser, sandbox, 'odile');
  const ordered = (page: Page) => page.getByRole('listitem').filter({ hasText: 'Nouvelle' }).first();
  for (const counter of [owner, colleague]) await press(counter, 'Commandes');
  await ordered(owner).getByRole('button', { name: 'Refuser' }).click();
  await field(owner, /^Motif/).fill('Plus rien en stock');
  await ordered(colleague).getByRole('button', { name: 'Accepter' }).click();
  await press(colleague, 'Continuer');
  await expect(
    colleague.getByText('Acceptée', { exact: true }).filter({ visible: true }).first(),
  ).toBeVisible();
  await press(owner, 'Continuer');
  await expect(owner.getByRole('alert')).toContainText(/a changé entre-temps.*Acceptée/);
});

test('who manages the shop changes it, and who only serves there can’t', async ({
  browser,
  page,
  sandbox,
}) => {
  await enter(page, 'pharmacy');
  await open(page, desk);
  await press(page, 'Shop');
  await press(page, 'Ajouter un médicament');
  await page.getByRole('textbox').fill('ibupolo');
  await page.getByRole('button', { name: /^Ibupolo.*Comprimé/ }).click();
  await press(page, 'Ajouter à mon Shop');
  await field(page, /^Prix de vente/).focus();
  await scanWithScanner(page, '3401560123459');
  await expect(page.getByText(/^Ce code n'a pas été ouvert/)).toBeVisible();
  await expect(field(page, /^Prix de vente/)).toHaveValue('');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Indiquez un prix supérieur à 0.')).toBeVisible();
  await fill(page, { 'Prix de vente unitaire': '12,5', 'Quantité disponible': '40' });
  await choice(page, 'Devise').selectOption('USD');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Produit ajouté à votre Shop.')).toBeVisible();
  const added = page.getByRole('listitem').filter({ hasText: 'Ibupolo' });
  await expect(added).toContainText('12.50 USD');

  // A colleague changes the price while the shelf is being written down: both stay.
  await added.getByRole('button').click();
  await press(page, 'Modifier prix, quantité, disponibilité');
  await fill(page, { 'Emplacement (rayon, armoire…)': 'Rayon D' });
  const colleague = await signedInDevice(sandbox, 'pharmacy');
  const shop = await colleague.call('my_shop', { p_org, p_q: 'Ibupolo', p_availability: null });
  await colleague.call('shop_update_item', {
    p_product: shop?.items?.[0]?.id ?? '',
    p: { unit_price_minor: 900, quantity: 40, location: '', availability: 'AVAILABLE', currency: 'USD' },
  });
  await press(page, 'Enregistrer');
  await expect(added).toContainText('Rayon D');
  await expect(added).toContainText('9 USD');

  await added.getByRole('button').click();
  await press(page, 'Modifier prix, quantité, disponibilité');
  await fill(page, { 'Quantité disponible': '0' });
  await press(page, 'Enregistrer');
  await expect(added).toContainText('Épuisé');

  await added.getByRole('button').click();
  await press(page, 'Retirer de mon Shop');
  await press(page, 'Retirer');
  await expect(added).toBeHidden();

  const assistant = await counterOf(browser, sandbox, 'odile');
  await press(assistant, 'Shop');
  await expect(assistant.getByRole('heading', { name: 'Dolokin' })).toBeVisible();
  await expect(assistant.getByRole('button', { name: 'Ajouter un médicament' })).toBeHidden();
});

test('who serves in a pharmacy that was suspended reads why nothing opens', async ({ page, sandbox }) => {
  await decide(sandbox, 'suspend_application', 'Pharmacie Bomoyi', { reason: 'Autorisation expirée' });
  await enter(page, 'odile');
  await page.getByRole('button', { name: 'Pharmacie', exact: true }).click();
  await expect(page.getByText(/^Tuvela ne valide pas Pharmacie Bomoyi en ce moment/)).toBeVisible();
});
