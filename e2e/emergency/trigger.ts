import type { Page } from '@playwright/test';

/** Presses the button that alerts whoever can help. */
export async function trigger(page: Page): Promise<void> {
  const button = page.getByRole('button', { name: "Déclencher l'urgence" });
  await button.waitFor();
  // No finger is quicker, and whatever is counts for a second press on the button before.
  await page.waitForTimeout(300);
  await button.click();
}
