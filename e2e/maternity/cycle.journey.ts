import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { decide, signedInDevice } from '../../sandbox/test_client';
import { choice, field, press } from '../filling_in';
import { confirmSignOut, enter, expect, open, test, unlock } from '../tuvela';

const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

const inDays = (days: number) => {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days);
};

const written = (date: Date): string =>
  new Intl.DateTimeFormat('fr', { day: 'numeric', month: 'short', year: 'numeric' })
    .format(date)
    .replace(/^1\s/, '1er ');

/** The calendar's place for a day of the month that shows. */
const place = (page: Page, date: Date) =>
  page.getByRole('button', { name: new RegExp(`^${written(date).replaceAll(/\s/g, '\\s')}`) });

/** Turns the calendar back until the day is in sight. */
async function turnTo(page: Page, date: Date): Promise<void> {
  for (let month = 0; month < 12 && !(await place(page, date).isVisible()); month++)
    await press(page, 'Mois précédent');
}

async function logDay(page: Page, date: Date): Promise<void> {
  await turnTo(page, date);
  await place(page, date).click();
  await press(page, 'Enregistrer');
  await expect(place(page, date)).toHaveAttribute('aria-pressed', 'true');
}

test('six months of periods make a report that can be checked by hand', async ({ page }) => {
  test.slow();
  // She lives where the phone's clock says the same: in the east a day begins an hour earlier.
  await enter(page, 'nurse');
  await page.route('**/rpc/cycle_report', (route) => route.abort(), { times: 2 });
  await open(page, '/cycle');
  await press(page, 'Réessayer');
  await says(page, 'Cochez vos jours de règles pour commencer');
  // The latest first: the calendar only has to be turned back.
  for (const start of [-7, -35, -64, -93, -121, -150]) {
    await logDay(page, inDays(start + 1));
    await logDay(page, inDays(start));
  }
  await page.getByRole('radio', { name: '6 mois' }).check();
  await expect(page.getByRole('row')).toHaveCount(7);
  const cells = await page.getByRole('row').nth(1).getByRole('cell').allTextContents();
  expect(cells.map((text) => text.replaceAll(/\s/g, ' '))).toEqual([
    written(inDays(-150)).replaceAll(/\s/g, ' '),
    written(inDays(-149)).replaceAll(/\s/g, ' '),
    '2 j',
    '29 j',
  ]);
  await says(page, 'Cycle le plus court : 28 j — le plus long : 29 j');
  await says(page, 'dans 22 jour(s)');
  await says(page, 'Vos cycles sont dans les repères habituels.');

  // Without the latest one she is late, and the page doesn't call that normal.
  await page.reload();
  await unlock(page);
  await place(page, inDays(0)).waitFor();
  for (const day of [inDays(-6), inDays(-7)]) {
    await turnTo(page, day);
    await place(page, day).click();
    await expect(place(page, day)).toHaveAttribute('aria-pressed', 'false');
  }
  await says(page, 'en retard de 6 jour(s)');
  await says(page, 'Règles en retard de 6 jour(s) par rapport à la date prévue.');
  await expect(page.getByText('Aucun écart détecté')).toBeHidden();
});

const termAfter45Days = "6 semaines et 3 jours d'aménorrhée";

async function enterLastPeriod(page: Page, date: Date): Promise<void> {
  await open(page, '/maternity');
  await press(page, 'Ajouter');
  await field(page, 'Jour').fill(String(date.getDate()));
  await choice(page, 'Mois').selectOption({ index: date.getMonth() + 1 });
  await field(page, 'Année').fill(String(date.getFullYear()));
  await press(page, 'Enregistrer');
  await says(page, "d'aménorrhée");
}

async function signOut(page: Page): Promise<void> {
  await open(page, '/profile');
  await press(page, 'Se déconnecter');
  await says(page, "La date de vos dernières règles n'existe que sur ce téléphone : elle sera effacée.");
  await confirmSignOut(page);
  await page.getByRole('button', { name: 'Commencer' }).waitFor();
}

test('the date of a last period stays on the phone, and the next person finds nothing', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  const sent: string[] = [];
  page.on('request', (request) => sent.push(`${request.url()} ${request.postData() ?? ''}`));
  const lastPeriod = inDays(-45);
  await enterLastPeriod(page, lastPeriod);
  await page.reload();
  await unlock(page);
  await says(page, termAfter45Days);
  // Whoever bleeds now is told to go, and of no fertile days.
  await open(page, '/cycle');
  await says(page, /^Vous êtes enceinte/);
  await expect(page.getByText('Période fertile : ')).toBeHidden();
  await place(page, inDays(0)).click();
  await says(page, /^Saigner pendant une grossesse.*Allez dans un centre de santé maintenant/);
  await press(page, 'Enregistrer');
  await expect(page.getByRole('dialog')).toBeHidden();
  await says(page, /^Saigner pendant une grossesse/);
  await press(page, 'Je ne suis plus enceinte');
  await press(page, 'Effacer la date');
  await says(page, 'Prochaines règles (estimation)');
  await open(page, '/maternity');
  await says(page, 'Non renseignée');
  await enterLastPeriod(page, lastPeriod);
  const month = `${lastPeriod.getFullYear()}-${String(lastPeriod.getMonth() + 1).padStart(2, '0')}`;
  expect(sent.filter((request) => request.includes(month))).toEqual([]);

  // Once a midwife counts the weeks, the date is still hers to change.
  const midwife = await signedInDevice(sandbox, 'nurse');
  const p = { lmp_date: '', gravida: '', para: '', obstetric_history: '', risk_factors: [] };
  const edd = inDays(210).toLocaleDateString('sv');
  await midwife.call('open_pregnancy', {
    p_patient: seedId('patient PATIENT'),
    p: { ...p, edd, edd_method: 'ULTRASOUND' },
  });
  await page.reload();
  await unlock(page);
  await says(page, "10 semaines et 0 jours d'aménorrhée");
  await says(page, /^Les semaines et le terme ci-dessus viennent du dossier/);
  await says(page, written(lastPeriod));
  await expect(page.getByRole('button', { name: 'Modifier' })).toBeVisible();

  await signOut(page);
  await enter(page, 'midwife');
  await open(page, '/maternity');
  await says(page, 'Non renseignée');
});

test('after a session that ended by itself the date waits for its owner, whoever enters hers meanwhile', async ({
  page,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'patient');
  await enterLastPeriod(page, inDays(-45));
  await decide(sandbox, 'suspend_account', 'patient@tuvela.test');
  await page.reload();
  await expect(page.getByRole('alert')).toContainText("Votre compte n'est pas actif.");
  await enter(page, 'midwife');
  await enterLastPeriod(page, inDays(-7));
  await signOut(page);
  await decide(sandbox, 'reactivate_account', 'patient@tuvela.test');
  await enter(page, 'patient');
  await open(page, '/maternity');
  await says(page, termAfter45Days);
});
