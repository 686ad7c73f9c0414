import type { Browser, Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import type { Sandbox } from '../../sandbox/engine/server';
import { decide, newDevice } from '../../sandbox/engine/test_client';
import { press } from '../filling_in';
import { anotherPhone, enter, expect, open, test } from '../tuvela';

// Two phones each time, on a machine that does other things too.
test.describe.configure({ timeout: 240_000 });

/** Today's video consultation of the seeded patient and doctor. */
const appointment = seedId('appointment 3');

/** The phones of both sides, each on the page of the consultation. */
async function meet(page: Page, browser: Browser, sandbox: Sandbox, id = appointment) {
  const phone = await anotherPhone(browser, sandbox);
  await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
  const doctor = await phone.newPage();
  await enter(page, 'patient');
  await enter(doctor, 'doctor');
  for (const one of [page, doctor]) await open(one, `/teleconsult/${id}`);
  return doctor;
}

/** Who has sent sound for the transcript since the moment, by the last name. */
async function heardSince(moment: number, sandbox: Sandbox): Promise<string[]> {
  const sounds: { arrived: string; from: string; loudest: number }[] = await (
    await fetch(`${sandbox.url}/operator/transcript_sounds`)
  ).json();
  const heard = sounds.filter(({ arrived, loudest }) => Date.parse(arrived) > moment && loudest > 0);
  return [...new Set(heard.map(({ from }) => from.split(' ')[0] ?? ''))].sort();
}

const agreed = (page: Page) => page.getByText('Transcription acceptée des deux côtés');

test('without a call service both sides are still written down, until the operator listens himself', async ({
  page,
  browser,
  sandbox,
}) => {
  await decide(sandbox, 'switch_call_service', 'Off');
  const doctor = await meet(page, browser, sandbox);
  await press(doctor, 'Oui');
  await expect(doctor.getByText("Transcription : en attente de l'autre personne")).toBeVisible();
  await press(page, 'Oui');
  await expect(agreed(doctor)).toBeVisible();
  await press(page, 'Rejoindre la consultation');
  await expect(page.getByText("Le service d'appel vidéo n'est pas encore branché")).toBeVisible();
  await press(doctor, 'Commencer la consultation');
  await expect.poll(() => heardSince(0, sandbox), { timeout: 30_000 }).toEqual(['Nsimba', 'Tshimanga']);

  await press(page, 'Pause');
  await expect(doctor.getByRole('button', { name: 'Reprendre' })).toBeVisible();
  const paused = Date.now();
  await doctor.waitForTimeout(7_000);
  expect(await heardSince(paused, sandbox)).toEqual([]);
  await press(doctor, 'Reprendre');
  await expect.poll(() => heardSince(paused, sandbox), { timeout: 30_000 }).toContain('Nsimba');

  await press(doctor, 'Terminer la consultation');
  await press(doctor, 'Terminer');
  await expect(page.getByText('La transcription est scellée')).toBeVisible();
});
void newDevice;
