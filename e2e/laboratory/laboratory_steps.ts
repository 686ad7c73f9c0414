import type { Browser, Page, Route } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import type { Sandbox } from '../../sandbox/server';
import { field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, open } from '../tuvela';

/** What somebody does at the bench of a laboratory. */

export const laboratoryId = seedId('organisation LABORATORY');
export const laboratory = `/pro/lab/${laboratoryId}`;
export const requestField = (page: Page) => field(page, "Code de la demande d'examens");

/** The code on a request, by one of its tests, as the operator's page lists it. */
export async function requestCode({ url }: Sandbox, test: string): Promise<string> {
  const requests: { code: string; tests: string }[] = await (
    await fetch(`${url}/operator/laboratory_requests`)
  ).json();
  const found = requests.find(({ tests }) => tests.includes(test));
  if (!found) throw new Error(`Nobody has ordered ${test}`);
  return found.code;
}

export async function phoneOf(browser: Browser, sandbox: Sandbox, account: string): Promise<Page> {
  const page = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, account);
  return page;
}

/** Whoever scans before the page is there loses what was typed. */
export async function openLaboratory(page: Page): Promise<void> {
  await open(page, laboratory);
  await expect(requestField(page)).toBeFocused();
}

/** One of the ordered tests, with its button. */
export const testCard = (page: Page, test: string) =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: test, exact: true }) });

/** Keeps the next call of a procedure on its way until it is released. */
export async function hold(page: Page, procedure: string): Promise<{ release: () => void }> {
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  const pass = async (route: Route) => {
    await isReleased;
    // The page may have given it up.
    await route.continue().catch(() => {});
  };
  await page.route(`**/rpc/${procedure}`, pass, { times: 1 });
  return { release };
}

/** Registers what was taken for the request on the screen, and answers its code. */
export async function register(bench: Page, type: string): Promise<string> {
  await press(bench, 'Enregistrer le prélèvement (code + étiquette)');
  await fill(bench, { 'Type (sang EDTA, urine, selles…)': type });
  await press(bench, 'Enregistrer');
  await expect(bench.getByText("Prélèvement enregistré. Imprimer l'étiquette ?")).toBeVisible();
  const code = (await bench.getByRole('dialog').getByRole('heading').textContent()) ?? '';
  await press(bench, 'Plus tard');
  return code;
}
