import { expect, type Locator, type Page } from '@playwright/test';

/** How a person fills in a form on the phone. */

const picture = 'assets/welcome/village_call.avif';

/** The page, or a part of it in which the same is asked as elsewhere. */
type Part = Page | Locator;

export const part = (page: Page, title: string) => page.getByRole('region', { name: title, exact: true });
export const field = (page: Part, name: string | RegExp) => page.getByRole('textbox', { name, exact: true });
export const choice = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });

/** A button by its word, whatever else it says aloud about what it is for. */
export const button = (page: Part, word: string): Locator =>
  page.getByRole('button', { name: new RegExp(`^${word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}(, |$)`) });

export const press = (page: Part, name: string | RegExp) =>
  (typeof name === 'string' ? button(page, name) : page.getByRole('button', { name })).click();

/** One of the cards of a list, by its title. */
export const itemCard = (page: Page, title: string | RegExp): Locator =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: title }) });

/** What a page offers in its top bar beside its one action. */
export async function pressInMenu(page: Page, name: string): Promise<void> {
  await press(page, 'Menu');
  await press(page, name);
}

/** Writes into several fields, by their labels. */
export async function fill(page: Part, answers: Record<string, string>): Promise<void> {
  for (const [name, answer] of Object.entries(answers)) await field(page, name).fill(answer);
}

export async function takePhoto(page: Page, ask: () => Promise<unknown>): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await ask();
  await (await chooser).setFiles(picture);
}

/** The same where the camera and the gallery stand side by side. */
export async function photographBeside(page: Page, label: string): Promise<void> {
  const photo = page.getByRole('region', { name: label });
  await takePhoto(page, () => photo.getByRole('button', { name: 'Prendre une photo' }).click());
  await expect(photo.getByRole('img', { name: 'Photo ajoutée' })).toBeVisible();
}

/** Photographs a document of a form, by the beginning of its label. */
export async function photograph(page: Page, label: string): Promise<void> {
  const tile = page.getByRole('button', { name: label });
  await tile.click();
  await takePhoto(page, () => press(page, 'Prendre une photo'));
  await expect(tile.getByRole('img', { name: 'Photo ajoutée' })).toBeVisible();
}
