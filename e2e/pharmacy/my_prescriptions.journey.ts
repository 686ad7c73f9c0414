import type { Locator, Page } from '@playwright/test';
import { decodeQR } from 'qr/decode.js';
import { seedId } from '../../sandbox/engine/seed_id';
import { newDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { enter, expect, loseAnswer, open, test, unlock, untilOpensOffline } from '../tuvela';

/** A prescription, by one of its medicines. */
const card = (page: Page, medicine: string) =>
  page.locator('[data-holds-rows]').filter({ hasText: medicine, visible: true }).first();
const pressIn = (part: Locator, name: string | RegExp) => part.getByRole('button', { name }).click();

/** What a pharmacist's camera makes of a part of the screen. */
async function scan(page: Page, code: Locator): Promise<string> {
  const picture = (await code.screenshot()).toString('base64');
  const reader = await page.context().newPage();
  const { data, ...size } = await reader.evaluate(async (source) => {
    const image = new Image();
    image.src = `data:image/png;base64,${source}`;
    await image.decode();
    const canvas = new OffscreenCanvas(image.width, image.height);
    const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
    context.drawImage(image, 0, 0);
    const { width, height, data } = context.getImageData(0, 0, image.width, image.height);
    return { width, height, data: [...data] };
  }, picture);
  await reader.close();
  return decodeQR({ ...size, data: new Uint8ClampedArray(data) });
}

test('the code of a prescription is shown in flight mode after a restart, and a scanner reads it in the dark', async ({
  page,
  context,
  sandbox,
}) => {
  await context.addInitScript(() => localStorage.setItem('tuvela.theme_mode', 'dark'));
  await enter(page, 'patient');
  // A row may tell nobody for whom it is.
  await page.route('**/rest/v1/prescriptions?*', async (route) => {
    const response = await route.fetch();
    const rows: { patient_id: string }[] = await response.json();
    await route.fulfill({ response, json: rows.map(({ patient_id: _patient, ...row }) => row) });
  });
  await open(page, '/prescriptions');
  await expect(card(page, 'Amoxicilline')).toBeVisible();
  await untilOpensOffline(page);
  // Read again where her allergies don't come, none of them is forgotten.
  await page.route('**/rest/v1/allergies?*', (route) => route.abort());
  await page.reload();
  await unlock(page);
  await expect(card(page, 'Amoxicilline')).toContainText('Allergie notée : Pénicilline.');

  await context.setOffline(true);
  await page.close();
  const restarted = await context.newPage();
  await open(restarted, '/prescriptions');
  await unlock(restarted);
  await expect(restarted.getByText('Le QR reste présentable')).toBeVisible();
  await pressIn(card(restarted, 'Amoxicilline'), 'Afficher le QR');
  await expect(restarted.getByRole('dialog')).toContainText('Allergie notée : Pénicilline.');
  const code = restarted.getByRole('img', { name: "Code QR de l'ordonnance" });

  const codes = await (await fetch(`${sandbox.url}/operator/prescription_codes`)).json();
  const infection = codes.find(({ medicines }: { medicines: string }) => medicines.includes('Amoxicilline'));
  expect(await scan(restarted, code)).toBe(infection.code);
});

test('a patient orders from a pharmacy nearby once, and follows her order until she holds it', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await page.route('**/rest/v1/allergies?*', (route) => route.abort());
  await open(page, '/prescriptions');
  // Without a word, a medicine that harms her would look like the others.
  await expect(page.getByRole('alert')).toHaveText("Les allergies connues n'ont pas pu être lues.");
  await page.unroute('**/rest/v1/allergies?*');
  await press(page, 'Réessayer');
  await expect(card(page, 'Amoxicilline')).toContainText('Allergie notée : Pénicilline.');
  await pressIn(card(page, 'Amoxicilline'), 'Trouver en pharmacie');
  const offer = card(page, 'Pharmacie Bomoyi');
  await expect(offer).toContainText('3/3');

  // Offers of another zone can't be ordered while those of the new one are on their way, nor when they don't come.
  await page.getByText('Zone de recherche').click();
  await page.route('**/rpc/prescription_pharmacy_offers', (route) => route.abort());
  await page.getByLabel('Commune').selectOption({ label: 'Limete' });
  await expect(offer.getByRole('button', { name: 'Commander' })).toBeDisabled();
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await expect(offer.getByRole('button', { name: 'Commander' })).toBeDisabled();
  await page.unroute('**/rpc/prescription_pharmacy_offers');
  await press(page, 'Réessayer');
  await expect(card(page, 'Pharmacie Mwana Nsuka')).toContainText('2/3');
  await expect(page.getByText('Sels de réhydratation orale — indisponible')).toBeVisible();
  await page.getByLabel('Commune').selectOption({ label: 'Gombe' });

  await pressIn(offer, 'Commander');
  await expect(page.getByRole('dialog')).toContainText('Allergie notée : Pénicilline');
  const send = page.getByRole('button', { name: 'Envoyer la commande' });
  await page.getByRole('checkbox', { name: 'Paracétamol' }).uncheck();
  await page.getByRole('radio', { name: 'Livraison' }).check();
  await field(page, /^Adresse de livraison/).fill(' 12');
  await expect(send).toBeDisabled();
  await field(page, /^Adresse de livraison/).fill(' 12, avenue Colonel-Lukusa ');
  await field(page, /^Téléphone à appeler/).fill('8100');
  await send.click();
  await expect(page.getByText('Numéro invalide')).toBeVisible();
  await field(page, /^Téléphone à appeler/).fill('810000000');

  const pharmacy = newDevice(sandbox);
  await pharmacy.signIn('pharmacy@tuvela.test');
  const p_org = seedId('organisation PHARMACY');
  const shop = await pharmacy.call('my_shop', { p_org, p_q: 'Amoxilembe', p_availability: null });
  await pharmacy.call('shop_update_item', {
    p_product: shop?.items?.[0]?.id ?? '',
    p: { unit_price_minor: 40_000, quantity: 21, location: '', availability: 'AVAILABLE', currency: 'CDF' },
  });
  await send.click();
  await expect(page.getByRole('alert')).toContainText(/13\s200,00\sCDF\. Envoyez encore une fois/);

  await page.route('**/rpc/create_pharmacy_order', loseAnswer, { times: 1 });
  await send.click();
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await send.click();
  await expect(page.getByText('Commande envoyée : la pharmacie vous répondra.')).toBeVisible();

  await pressIn(offer, 'Commander');
  await send.click();
  await expect(page.getByRole('alert')).toContainText(
    'Déjà commandé dans cette pharmacie : Amoxicilline (Amoxilembe), Sels de réhydratation orale.',
  );
  await press(page, 'Fermer');

  const inbox = await pharmacy.call('pharmacy_orders_inbox', { p_org });
  const orders = (inbox ?? []).filter(({ patient_name }) => patient_name === 'Nsimba Makiese Grâce');
  expect(orders).toMatchObject([
    { delivery_address: '12, avenue Colonel-Lukusa', contact_phone: '+243810000000', status: 'SUBMITTED' },
  ]);
  const answer = (p_status: 'ACCEPTED' | 'OUT_FOR_DELIVERY' | 'COMPLETED', p_note: string | null = null) =>
    pharmacy.call('pharmacy_order_update', { p_order: orders[0]?.id ?? '', p_status, p_note });

  await page.goBack();
  const infection = card(page, 'Amoxicilline');
  // Above the medicines, where she looks first.
  await expect(infection).toContainText(/Commande Pharmacie Bomoyi — envoyée.*Amoxicilline/s);
  const refresh = () => page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await answer('ACCEPTED', 'Avant 18 h');
  await refresh();
  await expect(infection).toContainText('Commande Pharmacie Bomoyi — acceptée');
  await expect(infection).toContainText('Avant 18 h');
  await answer('OUT_FOR_DELIVERY');
  await answer('COMPLETED');
  await refresh();
  await expect(infection).toContainText('Achetée en partie (67 %)');
  await expect(infection).toContainText('Reste à acheter : Paracétamol (Dolokin)');
  await expect(infection).toContainText('2 médicament(s) acheté(s) sur 3');
  await expect(infection).not.toContainText('Commande Pharmacie');
  await infection.getByText('Historique des achats').click();
  await expect(infection).toContainText('Pharmacie BomoyiAmoxicilline (Amoxilembe) × 21');
});

test('nobody begins the same treatment twice', async ({ page }) => {
  const begun: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/rpc/create_plan_from_prescription')) begun.push(request.postData() ?? '');
  });
  await enter(page, 'patient');
  await page.route('**/rpc/my_prescriptions_status', (route) => route.abort());
  await open(page, '/prescriptions');
  await expect(card(page, 'Ciprofloxacine')).toBeVisible();
  const follow = page.getByRole('button', { name: 'Suivre la cure : Ciprofloxacine' });
  await expect(page.getByText("n'ont pas pu être chargés")).toBeVisible();
  await page.unroute('**/rpc/my_prescriptions_status');
  await press(page, 'Réessayer');

  await follow.click();
  // Twice a day was prescribed.
  await expect(page.getByLabel('Heure 2')).toHaveValue('20:00');
  await page.getByLabel('Heure 1').fill('09:05');
  await page.route('**/rpc/create_plan_from_prescription', loseAnswer, { times: 1 });
  await press(page, 'OK');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'OK');
  await expect(page.getByText('Ce traitement est déjà dans « Mes traitements ».')).toBeVisible();
  await expect(follow).toBeHidden();
  await expect(card(page, 'Ciprofloxacine')).toContainText('Traitement en cours');
  expect(begun).toHaveLength(1);
  expect(begun[0]).toContain('["09:05","20:00"]');
});
