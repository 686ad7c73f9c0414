import type { Page } from '@playwright/test';

/** Presses the button that alerts whoever can help. */
export async function trigger(page: Page): Promise<void> {
  const button = page.getByRole('button', { name: "Déclencher l'urgence" });
  await button.waitFor();
  // No finger is quicker, and whatever is counts for a second press on the button before.
  await page.waitForTimeout(300);
  await button.click();
}

/** In sight on the home page, without scrolling. */
export const openEmergency = (page: Page) =>
  page.getByRole('button', { name: 'Urgence', exact: true }).first().click();

/** Two taps from the home page. */
export async function callForHelp(page: Page): Promise<void> {
  await openEmergency(page);
  await trigger(page);
}
