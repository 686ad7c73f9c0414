import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { newDevice } from '../../sandbox/test_client';
import { test as base, expect, signIn } from '../tuvela';
import { exampleOf } from './examples';
import { findAlikeButtons, findAxeFaults, findBrokenWords, findLayoutFaults } from './faults';
import { readRouteTable } from './route_table';
import { Visit, visitors } from './visit';

type RouteTable = Awaited<ReturnType<typeof readRouteTable>>;

const test = base.extend<object, { table: RouteTable }>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads from it what this needs
  table: [async ({}, use) => use(await readRouteTable()), { scope: 'worker' }],
});

// One test opens every page.
test.describe.configure({ timeout: 600_000 });

/** A few newcomers stand for all: their pages depend on whether they are a person or an organisation. */
const people = visitors.filter((visitor) => !/^new_(?!patient|nurse|pharmacy)/.test(visitor));

/**
 * Whether nobody has met a page that looks like this one yet. Texts differ from person to person; what axe-core
 * judges hardly does, and it takes longer than all the rest.
 */
async function isNewSight({ page }: Visit, folder: string): Promise<boolean> {
  const sight = await page.evaluate(() =>
    [document.documentElement, ...document.querySelectorAll('body *')]
      .filter((each) => each.checkVisibility())
      .map((each) => [each.tagName, each.className, each.role, ...each.getAttributeNames()].join())
      .join('\n'),
  );
  const seen = join(folder, 'seen', createHash('sha256').update(sight).digest('hex'));
  return mkdirSync(seen, { recursive: true }) !== undefined;
}

/** Everything that is wrong with the page that is open, in light and in dark colours. */
async function findFaults(visit: Visit, folder: string): Promise<string[]> {
  const { page } = visit;
  const faults = [
    ...(await findLayoutFaults(page)),
    ...(await findBrokenWords(page)),
    ...(await findAlikeButtons(page)),
  ];
  if (await isNewSight(visit, folder)) {
    for (const theme of ['dark', 'light']) {
      await page.evaluate((chosen) => {
        document.documentElement.dataset.theme = chosen;
      }, theme);
      const found = await findAxeFaults(page, theme === 'dark' ? { runOnly: ['color-contrast'] } : {});
      faults.push(...found.map((fault) => `(${theme}) ${fault}`));
    }
    await visit.setLetters(200);
    faults.push(...(await findLayoutFaults(page)).map((fault) => `(letters at 200 %) ${fault}`));
    await visit.setLetters(100);
  }
  return [...faults, ...visit.complaints.map((complaint) => `console: ${complaint}`)];
}

for (const [index, visitor] of people.entries()) {
  test(`${visitor}: every page that opens is looked after`, async ({ browser, sandbox, table }, info) => {
    // Every other person reads English.
    const visit = await Visit.start(browser, sandbox, visitor, index % 2 === 0 ? 'light' : 'dark', 320);
    const faults: string[] = [];
    for (const path of table.paths) {
      if (!table.mayOpen(path, visit.onboardingAnswer)) continue;
      const location = exampleOf(path);
      const reached = await visit.goTo(location);
      if (reached !== location) faults.push(`${location} leads to ${reached}`);
      const found = await findFaults(visit, info.project.outputDir);
      faults.push(...found.map((fault) => `${location} ${fault}`));
    }
    await visit.end();
    expect(faults.length, `\n${faults.join('\n')}\n`).toBe(0);
  });
}

test('the question which phone to go on with is looked after', async ({ browser, sandbox }, info) => {
  const otherPhone = newDevice(sandbox);
  await otherPhone.signIn('patient@tuvela.test');
  await otherPhone.register('another phone');
  const visit = await Visit.start(browser, sandbox, 'visitor', 'light', 320);
  await signIn(visit.page, 'patient');
  await expect(visit.page).toHaveURL(/#\/session-conflict$/);
  await visit.rest();
  expect(await findFaults(visit, info.project.outputDir)).toEqual([]);
  await visit.end();
});

test('every location is open to somebody', async ({ sandbox, table }) => {
  const answers: unknown[] = [null];
  for (const visitor of people.filter((each) => !/^(visitor|new_.*)$/.test(each))) {
    const phone = newDevice(sandbox);
    await phone.signIn(`${visitor}@tuvela.test`);
    answers.push(await phone.call('my_onboarding_state'));
  }
  const closed = table.paths.filter((path) => !answers.some((answer) => table.mayOpen(path, answer)));
  // Nobody can stay on these: they stand there while the application finds out who somebody is, or open by a mail.
  expect(closed).toEqual(['/loading', '/new-password', '/session-conflict']);
});
