import { expect, type Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { confirmAddress, newDevice, newestMessage } from '../../sandbox/test_client';
import { choice, field, fill, part, photograph, press } from '../filling_in';

/** What applicants answer, step by step. */

const password = 'mbote-2030';

const next = (page: Page) => press(page, 'Suivant');

export async function enterAccount(page: Page, email: string): Promise<void> {
  await fill(page, {
    'Adresse e-mail de connexion': email,
    'Mot de passe': password,
    'Confirmer le mot de passe': password,
  });
  await page.getByRole('checkbox', { name: /^J'ai lu/ }).check();
  await press(page, 'Créer un compte');
}

export async function createAccount(page: Page, email: string): Promise<void> {
  await enterAccount(page, email);
  await expect(page.getByText(email)).toBeVisible();
}

export async function openMailedLink(page: Page, sandbox: Sandbox): Promise<void> {
  await page.goto((await newestMessage(sandbox)).link);
}

/** Everything that a nurse is asked but the account. */
export async function answerAsNurse(page: Page): Promise<void> {
  await fill(page, { Nom: 'furaha', Prénom: 'espérance', Jour: '7', Année: '1992' });
  await choice(page, 'Mois').selectOption('mai');
  await choice(page, 'Sexe à la naissance').selectOption('Féminin');
  await field(page, 'Numéro de téléphone').fill('0991234567');
  await next(page);

  await choice(page, 'Niveau du diplôme').selectOption('A1');
  await press(page, 'Ajouter mon cursus');
  await press(page, 'Rechercher par nom ou par sigle');
  await page.getByRole('button', { name: /ISTM-Bukavu/ }).click();
  await choice(page, 'Diplôme obtenu').selectOption('Graduat (A1)');
  await choice(page, "Année d'obtention").selectOption('2015');
  await press(page, 'Enregistrer ce cursus');
  await field(page, "Numéro d'inscription à l'Ordre des infirmiers (ONIC)").fill('ONIC-4471');
  await next(page);

  await choice(page, 'Province').selectOption('Sud-Kivu');
  await press(page, 'Choisir mon établissement');
  await field(page, "Nom de l'établissement (2 lettres au moins)").fill('ruzizi');
  await page.getByRole('button', { name: /Ruzizi/ }).click();
  await next(page);

  await field(page, 'Numéro de la pièce').fill('OP 1234');
  await photograph(page, 'Recto de la pièce');
  await photograph(page, 'Diplôme ou licence');
  await photograph(page, "Preuve d'inscription");
  await next(page);
}

async function answerAsOrganisation(page: Page, name: string, authority: string): Promise<void> {
  await field(page, 'Nom officiel').fill(name);
  await choice(page, 'Statut').selectOption('Privé');
  await next(page);
  await field(page, "N° d'autorisation / agrément").fill('77-2025');
  await choice(page, "Autorité émettrice de l'autorisation").selectOption(authority);
  await next(page);
  await choice(page, 'Province').selectOption('Nord-Kivu');
  await field(page, 'Adresse (avenue, numéro, quartier)').fill('Avenue du Lac, 3');
  await field(page, 'Numéro de téléphone').fill('0991234568');
  await next(page);
}

async function answerAsManager(page: Page, lastName: string, firstName: string): Promise<void> {
  const phone = '0991234569';
  await fill(part(page, 'Gérant'), { Nom: lastName, Prénom: firstName, 'Numéro de téléphone': phone });
  await next(page);
}

/** Everything that a hospital is asked up to the documents, without the medical director. */
export async function answerAsHospital(page: Page): Promise<void> {
  await choice(page, "Type d'établissement de santé").selectOption('Maternité');
  await answerAsOrganisation(page, 'Maternité Tumaini', 'Ministère de la Santé publique');
  await next(page);
  await answerAsManager(page, 'kavira', 'aimée');
}

export async function answerAsInsurer(page: Page): Promise<void> {
  const authority = 'Autorité de régulation et de contrôle des assurances (ARCA)';
  await answerAsOrganisation(page, 'Assurances Bondeko', authority);
  await field(page, 'Contact prise en charge (téléphone, e-mail)').fill('0991234567');
  await next(page);
  await answerAsManager(page, 'kalala', 'odette');
}

/** Photographs documents; those that expire do so in some years. */
export async function addDocuments(page: Page, labels: string[]): Promise<void> {
  for (const label of labels) await photograph(page, label);
  await addExpiryDates(page);
}

export async function addExpiryDates(page: Page): Promise<void> {
  for (const date of await page.getByRole('group', { name: "Date d'expiration" }).all()) {
    await fill(date, { Jour: '30', Année: '2030' });
    await date.getByRole('combobox', { name: 'Mois' }).selectOption('juin');
  }
}

/** An account that was opened on another phone, and whose address is confirmed. */
export async function openAccountElsewhere(
  sandbox: Sandbox,
  email: string,
  data: Record<string, string>,
): Promise<void> {
  await newDevice(sandbox).auth.signUp({ email, password, options: { data } });
  await confirmAddress(sandbox);
}
