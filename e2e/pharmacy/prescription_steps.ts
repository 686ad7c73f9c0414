import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { field, press } from '../filling_in';
import { expect, open } from '../tuvela';

/** What a doctor does when she writes a prescription, and a pharmacist when somebody shows one. */

const hoursAhead = 12 - new Date().getUTCHours();
/** Where it is noon now: half a day of doses is still to come, and those of the morning are of the same day. */
export const noonZone = `Etc/GMT${hoursAhead < 0 ? '+' : '-'}${Math.abs(hoursAhead)}`;

const medicine = (page: Page, number: number) =>
  page.getByRole('region', { name: new RegExp(`^Médicament ${number}`) });

/** Looks a medicine up as a doctor does: types the beginning and takes the pack. */
export async function choose(page: Page, number: number, typed: string, pack: RegExp): Promise<void> {
  await medicine(page, number)
    .getByRole('button', { name: 'Rechercher un médicament dans le catalogue' })
    .click();
  await expect(page.getByRole('textbox')).toBeFocused();
  await page.keyboard.type(typed);
  await page.getByRole('button', { name: pack }).click();
  await press(page, 'Choisir ce produit');
  await expect(field(page, 'Posologie').nth(number - 1)).toBeFocused();
}

export const sign = (page: Page) => press(page, 'Enregistrer et signer');
export const checks = (page: Page) => page.getByRole('dialog', { name: 'Vérifications avant signature' });

export const desk = `/pro/pharmacy/${seedId('organisation PHARMACY')}`;
export const codeField = (page: Page) => field(page, "Code de l'ordonnance (QR)");

/** Whoever scans before the page is there loses what was typed. */
export async function openDesk(page: Page): Promise<void> {
  await open(page, desk);
  await expect(codeField(page)).toBeVisible();
}

export async function chooseLot(page: Page, number: number): Promise<void> {
  await page.getByRole('button', { name: 'Délivrer depuis le stock (lot)' }).nth(number).click();
  await expect(page.getByRole('dialog')).toBeVisible();
}
