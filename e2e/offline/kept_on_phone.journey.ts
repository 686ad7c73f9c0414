import { readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { BrowserContext, Page, Route } from '@playwright/test';
import { namesOnPhone } from '../names_on_phone';
import { trialPage } from '../trial_page';
import { test as base, expect } from '../tuvela';
import type { Trial } from './offline_trial/offline_trial';

/** What the page of the trial offers; it exists only there. */
declare const trial: Trial;

/** Opens the page of the trial in one more tab of the same phone. */
async function openTab(context: BrowserContext): Promise<Page> {
  const page = await context.newPage();
  await page.goto('/');
  return page;
}

interface Backend {
  /** The messages that have arrived, in this order. */
  arrived: string[];
  /** The next message that gets no answer before `release` is called. */
  held: string | null;
  release: () => void;
}

const test = base.extend<{ backend: Backend }, { trialFolder: string }>({
  trialFolder: trialPage('e2e/offline/offline_trial'),
  appFolder: ({ trialFolder }, use) => use(trialFolder),
  backend: async ({ context }, use) => {
    const backend: Backend = { arrived: [], held: null, release: () => {} };
    const released = new Promise<void>((resolve) => {
      backend.release = resolve;
    });
    await context.route('**/send', async (route) => {
      const message = route.request().postData() ?? '';
      backend.arrived.push(message);
      if (message === backend.held) {
        backend.held = null;
        await released;
      }
      await route.fulfill({ json: null }).catch(() => {});
    });
    await use(backend);
    backend.release();
  },
});

test.beforeEach(async ({ context }) => {
  await context.route('**/names', (route) => route.fulfill({ json: ['Mbuyi', 'Nsimba'] }));
});

const bodies = (page: Page) =>
  page.evaluate(async () => (await trial.messages.read()).map(({ body }) => body));

test('what several tabs write at once is all there, and every tab hears of it', async ({ context }) => {
  const tabs = [await openTab(context), await openTab(context), await openTab(context)];
  const [first] = tabs as [Page];
  await first.evaluate(() => {
    trial.signIn('anna');
    trial.messages.onChange(() => document.body.append('changed '));
  });
  const written = tabs.map((_, tab) => Array.from({ length: 8 }, (_, number) => `${tab}.${number}`));
  await Promise.all(
    tabs.map((page, tab) =>
      page.evaluate((all) => Promise.all(all.map((body) => trial.write(body))), written[tab] ?? []),
    ),
  );
  expect((await bodies(first)).sort()).toEqual(written.flat().sort());
  await expect(first.getByText(/(changed ){24}/)).toBeVisible();
});

test('messages arrive in order and none is lost, with two tabs and one of them closed while it sends', async ({
  context,
  backend,
}) => {
  const [closed, other] = [await openTab(context), await openTab(context)];
  await closed.evaluate(async () => {
    trial.signIn('anna');
    for (const body of ['1', '2', '3', '4', '5']) await trial.write(body);
  });
  backend.held = '3';
  const sending = closed.evaluate(() => trial.messages.flush()).catch(() => 'closed');
  await expect.poll(() => backend.arrived).toEqual(['1', '2', '3']);
  const rest = other.evaluate(() => Promise.all([trial.messages.flush(), trial.messages.flush()]));
  await closed.close();
  expect(await sending).toBe('closed');
  expect(await rest).toEqual([3, 3]);
  // The backend knows the third one again by its identifier.
  expect(backend.arrived).toEqual(['1', '2', '3', '3', '4', '5']);
  expect(await bodies(other)).toEqual([]);
});

test('a tab that the phone has put to sleep holds nobody up, and sends nothing once it wakes', async ({
  context,
  backend,
}) => {
  await context.addInitScript(() => {
    const wait = AbortSignal.timeout.bind(AbortSignal);
    AbortSignal.timeout = (time) => wait(time / 60);
  });
  const [asleep, other] = [await openTab(context), await openTab(context)];
  await asleep.evaluate(async () => {
    trial.signIn('anna');
    for (const body of ['1', '2', '3']) await trial.write(body);
  });
  const devtools = await context.newCDPSession(asleep);
  backend.held = '1';
  const sleeping = asleep.evaluate(() => trial.messages.flush()).catch(() => 'replaced');
  await expect.poll(() => backend.arrived).toEqual(['1']);
  await devtools.send('Page.setWebLifecycleState', { state: 'frozen' });
  expect(await other.evaluate(() => trial.messages.flush())).toBe(3);
  await other.evaluate(() => trial.write('4'));
  await devtools.send('Page.setWebLifecycleState', { state: 'active' });
  backend.release();
  expect(await sleeping).toBe('replaced');
  expect(backend.arrived).toEqual(['1', '1', '2', '3']);
  expect(await bodies(other)).toEqual(['4']);
});

test('a full phone says so and loses nothing', async ({ context, baseURL }) => {
  const page = await openTab(context);
  const devtools = await context.newCDPSession(page);
  await devtools.send('Storage.overrideQuotaForOrigin', { origin: baseURL ?? '', quotaSize: 2_000_000 });
  await page.evaluate(() => {
    trial.signIn('anna');
    return trial.write('before');
  });
  const failed = page.evaluate(() => trial.write('x'.repeat(3_000_000)).catch((failure) => failure.kind));
  expect(await failed).toBe('phoneFull');
  expect(await bodies(page)).toEqual(['before']);
});

test('nobody sees, sends or removes what another account has left', async ({ context, backend }) => {
  const page = await openTab(context);
  await page.evaluate(async () => {
    trial.signIn('anna');
    await trial.write('of anna', 'voice-of-anna');
    await trial.readings.change(() => [{ client_id: '2' }]);
  });
  expect(await page.evaluate(() => trial.readSecure('tuvela.measurement_outbox.v1'))).toBe(
    '[{"client_id":"2","_user":"anna"}]',
  );
  const seenByBruno = await page.evaluate(async () => {
    trial.signIn('bruno');
    await trial.write('of bruno');
    await trial.messages.flush();
    return [
      await trial.messages.read(),
      await trial.readings.change((mine) => [...mine, { client_id: '3' }]),
    ];
  });
  expect(seenByBruno).toEqual([[], [{ client_id: '3' }]]);
  const seenByAnna = await page.evaluate(async () => {
    trial.signIn('anna');
    const voice = await trial.readEncryptedFile('voice-of-anna');
    await trial.messages.flush();
    return [voice?.length, await trial.readings.read()];
  });
  expect(seenByAnna).toEqual([5, [{ client_id: '2' }]]);
  expect(backend.arrived).toEqual(['of bruno', 'of anna']);
});

/** What anna and bruno have left on the phone when the session of anna ends, and what is left of it afterwards. */
for (const [end, gone] of [
  ['byItself', ['the copies']],
  ['asked', ['the copies', 'her message', 'her voice note', 'her date']],
  ['phoneRemoved', ['the copies', 'her message', 'her voice note', 'her date', 'her notes']],
] as const) {
  test(`the end "${end}" of a session takes from the phone: ${gone.join(', ')}`, async ({ context }) => {
    const page = await openTab(context);
    const look = () =>
      page.evaluate(async () => {
        const messagesOf = async (id: string) => (await trial.messages.read(id)).length > 0;
        const isThere = async (name: Parameters<typeof trial.readSecure>[0]) =>
          (await trial.readSecure(name)) !== null;
        const there = {
          'the copies':
            (await trial.readEncryptedFile('cache-timeline-anna')) && (await isThere('tuvela.home_summary')),
          'her message': await messagesOf('anna'),
          'her voice note': await trial.readEncryptedFile('voice-of-anna'),
          'her date': await isThere('tuvela.maternity.lmp'),
          'her notes': await isThere('tuvela.unsaved_answers.v1:anna bedside 7'),
          'his message': await messagesOf('bruno'),
          'his voice note': await trial.readEncryptedFile('voice-of-bruno'),
          'his notes': await isThere('tuvela.unsaved_answers.v1'),
          'the phone itself': await isThere('tuvela.device_id'),
        };
        return Object.entries(there).flatMap(([what, is]) => (is ? what : []));
      });
    await page.evaluate(async () => {
      for (const id of ['bruno', 'anna']) {
        trial.signIn(id);
        await trial.write(`of ${id}`, `voice-of-${id}`);
      }
      await trial.writeEncryptedFile('cache-timeline-anna', new Uint8Array([1]));
      await trial.writeSecure('tuvela.home_summary', '{"userId":"anna"}');
      await trial.writeSecure('tuvela.maternity.lmp', '2026-11-02T00:00:00.000');
      await trial.writeSecure('tuvela.maternity.lmp:owner', 'anna');
      await trial.writeSecure('tuvela.unsaved_answers.v1', '{"owner":"bruno bedside 7"}');
      await trial.writeSecure('tuvela.unsaved_answers.v1:anna bedside 7', '{"owner":"anna bedside 7"}');
      await trial.writeSecure('tuvela.device_id', 'phone');
    });
    const before = await look();
    expect(before).toHaveLength(9);
    await page.evaluate((how) => trial.leaveNothing(how, { id: 'anna', email: 'anna@tuvela.test' }), end);
    expect(await look()).toEqual(before.filter((what) => !(gone as readonly string[]).includes(what)));
  });
}

test('no name on the phone tells what a form is about', async ({ context }) => {
  const page = await openTab(context);
  const kept = await page.evaluate(async () => {
    const form = (about: string) => ({ owner: `anna ${about}`, answers: { note: about } });
    const abouts = ['danger signs', 'side effects', 'last period', 'wound'];
    for (const about of abouts) await trial.answers.save(form(about));
    await trial.answers.clear('anna last period');
    const found = await Promise.all(abouts.map((about) => trial.answers.load(`anna ${about}`)));
    return found.map((each) => each?.owner);
  });
  expect(kept).toEqual(['anna danger signs', 'anna side effects', undefined, 'anna wound']);
  const names = (await namesOnPhone(page)).filter((name) => name.startsWith('tuvela.unsaved_answers.v1'));
  expect(names).toHaveLength(3);
  expect(names.join()).not.toMatch(/anna|danger|effects|period/);
});

test('what nobody can read is put aside until a sign-out', async ({ context }) => {
  const page = await openTab(context);
  await page.evaluate(async () => {
    trial.signIn('anna');
    await trial.writeSecure('tuvela.connect_outbox.v1', '{"not":"a list"}');
    await trial.write('new', 'voice');
  });
  expect(await bodies(page)).toEqual(['new']);
  const isAside = async () =>
    (await namesOnPhone(page)).some((name) => name.startsWith('tuvela.connect_outbox.v1.unreadable.'));
  expect(await isAside()).toBe(true);
  await page.evaluate(() => trial.leaveNothing('asked', { id: 'anna' }));
  expect(await namesOnPhone(page)).toEqual(['tuvela.connect_outbox.v1']);
  expect(await bodies(page)).toEqual([]);
});

test('a damaged file is lost for its own entry only, also when the phone itself has damaged it', async ({
  playwright,
  launchOptions,
  baseURL,
}, testInfo) => {
  const profile = testInfo.outputPath('profile');
  const start = () => playwright.chromium.launchPersistentContext(profile, { ...launchOptions, baseURL });
  const lengthsOf = (page: Page) =>
    page.evaluate(async () => {
      const files = ['first', 'second', 'short'].map(trial.readEncryptedFile);
      return (await Promise.all(files)).map((file) => file?.length);
    });

  let phone = await start();
  let page = await openTab(phone);
  await page.evaluate(async () => {
    const noise = crypto.getRandomValues(new Uint8Array(65_536));
    const voice = new Uint8Array(new Array(3).fill([...noise]).flat());
    for (const name of ['first', 'second']) await trial.writeEncryptedFile(name, voice);
    await trial.writeEncryptedFile('short', new Uint8Array([1, 2, 3]));
  });
  expect(await lengthsOf(page)).toEqual([196_608, 196_608, 3]);
  await phone.close();

  // The browser keeps large values in files of their own.
  const databases = join(profile, 'Default', 'IndexedDB');
  const files = (await readdir(databases, { recursive: true, withFileTypes: true })).filter(
    (file) => file.isFile() && file.parentPath.includes('.blob'),
  );
  expect(files).toHaveLength(2);
  const [damaged] = files.map((file) => join(file.parentPath, file.name)).sort() as [string];
  await rm(damaged);

  phone = await start();
  page = await openTab(phone);
  expect(await lengthsOf(page)).toEqual([undefined, 196_608, 3]);
  const onDisk = await namesOnPhone(page);
  expect(onDisk).not.toContain('first');
  await phone.close();
});

test('without a network a page shows what was read last, until the network is back', async ({ context }) => {
  const page = await openTab(context);
  const names = page.getByRole('listitem');
  const banner = page.getByText(/^Copie enregistrée sur ce téléphone le /);
  const failure = page.getByRole('alert');
  const answerNext = async (answer: 'nothing' | 'refusal') => {
    await context.unroute('**/names');
    await context.route('**/names', (route) =>
      answer === 'nothing'
        ? route.abort()
        : route.fulfill({ status: 403, json: { code: 'P0001', message: 'FORBIDDEN' } }),
    );
    await page.reload();
  };
  await page.evaluate(() => trial.signIn('anna'));
  await page.reload();
  await expect(names).toHaveText(['Mbuyi', 'Nsimba']);
  await expect(banner).toBeHidden();

  await answerNext('nothing');
  await expect(banner).toBeVisible();
  await expect(names).toHaveText(['Mbuyi', 'Nsimba']);

  await context.unroute('**/names');
  await context.route('**/names', (route) => route.fulfill({ json: ['Tshala'] }));
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(names).toHaveText(['Tshala']);
  await expect(banner).toBeHidden();

  await context.unroute('**/names');
  await context.route('**/names', (route) => route.abort());
  await page.evaluate(() => trial.readAgain());
  await expect(page.getByText("Ces informations n'ont pas pu être actualisées.")).toBeVisible();
  await expect(names, 'an answer stays instead of its copy').toHaveText(['Tshala']);
  await expect(banner).toBeHidden();

  await page.evaluate(() => trial.signIn('bruno'));
  await answerNext('nothing');
  await expect(failure).toBeVisible();

  await page.evaluate(() => trial.signIn('anna'));
  await page.clock.setFixedTime(Date.now() + 31 * 24 * 60 * 60 * 1000);
  await answerNext('nothing');
  await expect(failure).toBeVisible();

  // What she may no longer read doesn't wait for the next time without a network.
  await context.unroute('**/names');
  await context.route('**/names', (route) => route.fulfill({ json: ['Tshala'] }));
  await page.reload();
  await expect(names).toHaveText(['Tshala']);
  await answerNext('refusal');
  await expect(failure).toBeVisible();
  await answerNext('nothing');
  await expect(failure).toContainText('Connexion impossible');
});

test('on a line that hangs the copy comes soon, and the answer takes its place when it comes', async ({
  context,
}) => {
  const page = await openTab(context);
  await page.evaluate(() => trial.signIn('anna'));
  await page.reload();
  await expect(page.getByRole('listitem')).toHaveText(['Mbuyi', 'Nsimba']);

  const asked: Route[] = [];
  await context.route('**/names', (route) => void asked.push(route));
  await page.reload();
  await expect(page.getByText('Hors ligne')).toBeVisible();
  await expect(page.getByRole('listitem')).toHaveText(['Mbuyi', 'Nsimba']);
  await page.getByRole('button', { name: 'Réessayer' }).click();
  await asked[0]?.fulfill({ json: ['Tshala'] });
  await expect(page.getByRole('listitem')).toHaveText(['Tshala']);
  await expect(page.getByText('Hors ligne')).toBeHidden();
  expect(asked).toHaveLength(1);
});
