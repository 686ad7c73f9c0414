import type { Page } from '@playwright/test';
import { addDays } from '../../sandbox/engine/days';
import { seedId } from '../../sandbox/engine/seed_id';
import { newDevice } from '../../sandbox/test_client';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

const hospitalId = seedId('organisation HOSPITAL');
const reportsTab = `/facility?org=${hospitalId}&tab=reports`;

/** Kinshasa's, as the figures are counted. */
const dayOf = (instant: string | number) =>
  new Date(new Date(instant).getTime() + 3_600_000).toISOString().slice(0, 10);

/** The report in the history, with its buttons. */
const lineOf = (page: Page) =>
  page.getByRole('listitem').filter({ hasText: 'Rapport périodique • v1 • PDF' });

test("a hospital's report of last month is validated by a second manager and handed out", async ({
  page,
  browser,
  sandbox,
}) => {
  // Counted by hand, from the list of stays.
  const counting = newDevice(sandbox);
  await counting.signIn('pascaline@tuvela.test');
  const last = addDays(`${dayOf(Date.now()).slice(0, 7)}-01`, -1);
  const month = last.slice(0, 7);
  const period = { p_from: `${month}-01`, p_to: last };
  const stays = await counting.call('facility_stays', { p_org: hospitalId, p_scope: 'PERIOD', ...period });
  const admitted = (stays ?? []).filter(({ admitted_at }) => dayOf(admitted_at).startsWith(month)).length;

  await enter(page, 'hospital');
  await open(page, reportsTab);
  await page.getByRole('button', { name: /^Rapport institutionnel/ }).click();
  await page.getByRole('radio', { name: 'Mois précédent' }).check();
  const admissions = page.getByRole('button', { name: new RegExp(`^${admitted} Admissions Période`) });
  await expect(admissions).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('radio', { name: 'Mois précédent' })).toBeChecked();
  await expect(admissions).toBeVisible();

  const save = page.getByRole('button', { name: 'Enregistrer', exact: true });
  await save.click();
  await expect(page.getByText('Rapport enregistré (version 1).')).toBeVisible();
  // The answer to the first try is lost: the second one finds what it has made.
  await page.getByRole('radio', { name: 'Ce mois' }).check();
  await page.route('**/rpc/facility_export', loseAnswer, { times: 1 });
  await save.click();
  await expect(save).toBeEnabled();
  await save.click();
  await expect(page.getByText('Rapport enregistré (version 2).')).toBeVisible();
  await page.getByRole('button', { name: 'Retour' }).click();
  await expect(page.getByText(/^Rapport périodique/)).toHaveCount(2);

  const line = lineOf(page);
  await line.getByRole('button', { name: 'Valider' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('Un autre responsable doit valider ce document.')).toBeVisible();
  await page.getByRole('button', { name: 'Annuler' }).click();

  const other = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(other, 'pascaline');
  await open(other, reportsTab);
  // She reads what another phone has made, and validates it there.
  await lineOf(other).getByRole('button', { name: 'Lire' }).click();
  await expect(other.getByText(`Valeur : ${admitted} •`).first()).toBeVisible();
  await other.getByRole('button', { name: 'Valider' }).click();
  await expect(other.getByRole('dialog')).toContainText('Rapport périodique • v1');
  await other.getByRole('button', { name: 'OK' }).click();
  await expect(lineOf(other)).toContainText('validé par Mwamba Kalonji Pascaline');

  await page.reload();
  await unlock(page);
  await expect(line).toContainText('validé par Mwamba Kalonji Pascaline');
  for (const _time of ['first', 'second']) {
    const file = page.waitForEvent('download');
    await line.getByRole('button', { name: 'Partager' }).click();
    expect((await file).suggestedFilename()).toBe('tuvela-PERIODIC_REPORT-v1.pdf');
  }

  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.getByRole('button', { name: 'Générer un document institutionnel' }).click();
  await page.getByRole('radio', { name: 'CSV' }).check();
  await page.getByRole('button', { name: 'Générer', exact: true }).click();
  await expect(page.getByText('CSV copié : collez-le dans un tableur.')).toBeVisible();
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  expect(copied).toContain('"Identification";"Nom officiel";"Hôpital Elikya"\n');
  const table = await page.evaluate(async () => {
    const [item] = await navigator.clipboard.read();
    return (await item?.getType('text/html'))?.text();
  });
  expect(table).toContain('mso-number-format');
  await expect(page.getByText("Fiche d'identification • v2 • CSV")).toHaveCount(1);

  // What this phone hasn't made can't be read once the services have changed.
  const service = { kind: 'PHARMACY', name: 'Dépôt', service_status: 'ACTIVE', status_note: '' };
  const unsaid = {
    head_user_id: '',
    opening_hours: '',
    internal_contact: '',
    declared_beds: '',
    declared_rooms: '',
  };
  await counting.call('save_facility_service', {
    p_org: hospitalId,
    p_id: null,
    p: { ...service, ...unsaid },
  });
  const services = page.getByRole('listitem').filter({ hasText: 'Liste des services • v1' });
  await services.getByRole('button', { name: 'Lire' }).click();
  await expect(page.getByText('La version 2 a été faite : elle doit être validée.')).toBeVisible();
  await expect(page.getByText('Liste des services • v2 • PDF')).toBeVisible();

  // Beside the hospitals that she manages stands her own work.
  await open(other, '/activity-reports');
  await expect(other.getByLabel('Rapport de').locator('option:checked')).toHaveText('Mon activité');
});

test('a doctor goes from a figure to the consultation behind it, and keeps her summary', async ({ page }) => {
  await enter(page, 'doctor');
  await open(page, '/activity-reports?period=yesterday');
  await page.getByRole('button', { name: 'Rédiger la synthèse' }).click();
  const summary = page.getByRole('textbox', { name: 'Synthèse' });
  await expect(summary).toHaveValue(/Réalisé/);
  await summary.fill('Journée marquée par le paludisme.');
  await untilWritten(page, 'Journée marquée par le paludisme.');
  await page.reload();
  await unlock(page);
  await expect(summary).toHaveValue('Journée marquée par le paludisme.');
  await page.getByRole('button', { name: 'Rédiger à nouveau' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Annuler' }).click();
  await expect(summary).toHaveValue('Journée marquée par le paludisme.');

  const done = page.getByRole('button', { name: /Consultations réalisées Période/ });
  const count = Number.parseInt((await done.textContent()) ?? '', 10);
  await done.click();
  const details = page.getByRole('dialog', { name: 'Consultations réalisées' });
  await expect(details.getByText(/• (Vidéo|Audio|En présence)/)).toHaveCount(count);
  await details
    .getByRole('button', { name: /Nsimba Makiese Grâce/ })
    .first()
    .click();
  // By the day she was seen on a call or in the room.
  await expect(page.getByRole('heading', { name: /^(Téléc|C)onsultation$/ })).toBeVisible();
});
