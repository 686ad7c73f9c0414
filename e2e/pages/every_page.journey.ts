import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { newDevice } from '../../sandbox/engine/test_client';
import { test as base, expect } from '../tuvela';
import { exampleOf } from './examples';
import { findAxeFaults, findBrokenWords, findLayoutFaults } from './faults';
import { readRouteTable } from './route_table';
import { Visit, visitors } from './visit';

type RouteTable = Awaited<ReturnType<typeof readRouteTable>>;

const test = base.extend<object, { table: RouteTable }>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads from it what this needs
  table: [async ({}, use) => use(await readRouteTable()), { scope: 'worker' }],
});

// One test opens every page; recording each step of it would take longer than the pages.
test.use({ trace: 'off' });
test.describe.configure({ timeout: 600_000 });

/** A few newcomers stand for all: their pages depend on whether they are a person or an organisation. */
const people = visitors.filter((visitor) => !/^new_(?!patient|nurse|pharmacy)/.test(visitor));

for (const [index, visitor] of people.entries()) {
  test(`every page that opens for a ${visitor} is looked after`, async ({
    browser,
    sandbox,
    table,
  }, info) => {
    const visit = await Visit.start(browser, sandbox, visitor, index % 2 === 0 ? 'light' : 'dark', 320);
    const { page } = visit;

    /** Whether nobody has met a page of this build yet; texts differ from person to person, their looks don't. */
    const isNewSight = async () => {
      const sight = await page.evaluate(() =>
        [document.documentElement, ...document.querySelectorAll('body *')]
          .filter((each) => each.checkVisibility())
          .map((each) => [each.tagName, each.className, each.role, ...each.getAttributeNames()].join())
          .join('\n'),
      );
      const seen = join(info.project.outputDir, 'seen', createHash('sha256').update(sight).digest('hex'));
      return mkdirSync(seen, { recursive: true }) !== undefined;
    };

    const faults: string[] = [];
    for (const path of table.paths) {
      if (!table.mayOpen(path, visit.onboardingAnswer)) continue;
      const location = exampleOf(path);
      const reached = await visit.goTo(location);
      const found = reached === location ? [] : [`leads to ${reached}`];
      found.push(...(await findLayoutFaults(page)), ...(await findBrokenWords(page)));
      if (await isNewSight()) {
        found.push(...(await findAxeFaults(page)));
        const swapTheme = () =>
          page.evaluate(() => {
            const { dataset } = document.documentElement;
            dataset.theme = dataset.theme === 'dark' ? 'light' : 'dark';
          });
        await swapTheme();
        const inOtherTheme = await findAxeFaults(page, { runOnly: ['color-contrast'] });
        found.push(...inOtherTheme.map((fault) => `other theme: ${fault}`));
        await swapTheme();
      }
      found.push(...visit.complaints.map((complaint) => `console: ${complaint}`));
      faults.push(...found.map((fault) => `${location} ${fault}`));
    }
    await visit.end();
    expect(faults.length, `\n${faults.join('\n')}\n`).toBe(0);
  });
}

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
