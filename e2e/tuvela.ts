import {
  type Browser,
  type BrowserContext,
  test as base,
  expect,
  type Page,
  type Route,
} from '@playwright/test';
import { seedPassword } from '../sandbox/account/seeds';
import { type Sandbox, startSandbox } from '../sandbox/server';

export { expect };

/** Collects what pages were refused by their own security policy. */
export function watchPolicy(browser: Browser): string[] {
  const refusals: string[] = [];
  browser.on('context', (context) =>
    context.on('console', (message) => {
      if (message.text().includes('Content Security Policy')) refusals.push(message.text());
    }),
  );
  return refusals;
}

/** Each journey has a backend of its own, so that none meets what another has left. */
export const test = base.extend<{ appFolder: string; sandbox: Sandbox; refusals: string[] }>({
  refusals: [
    async ({ browser }, use) => {
      const refusals = watchPolicy(browser);
      await use(refusals);
      expect(refusals).toEqual([]);
    },
    { auto: true },
  ],
  appFolder: [process.env.APP_FOLDER ?? 'dist', { option: true }],
  sandbox: async ({ appFolder }, use) => {
    const sandbox = await startSandbox({ appFolder });
    await use(sandbox);
    await sandbox.close();
  },
  baseURL: async ({ sandbox }, use) => use(sandbox.url),
  // Without them the checklist of permissions would cover every page.
  permissions: ['notifications', 'microphone', 'camera', 'geolocation'],
});

/** Another phone: nothing of the first one is on it. */
export const anotherPhone = (browser: Browser, sandbox: Sandbox): Promise<BrowserContext> =>
  browser.newContext({ baseURL: sandbox.url, locale: 'fr-CD', viewport: { width: 360, height: 740 } });

/** The backend does what it is asked, and nobody hears of it. */
export async function loseAnswer(route: Route): Promise<void> {
  await route.fetch();
  await route.abort();
}

export const open = (page: Page, location: string) => page.goto(`/#${location}`);

/** Signs somebody in from the sign-in page, without waiting for where she is taken. */
export async function signIn(page: Page, account: string, typed = seedPassword): Promise<void> {
  await open(page, '/sign-in');
  await page.getByLabel(/^(Adresse e-mail|Email address)$/).fill(`${account}@tuvela.test`);
  await page.getByLabel(/^(Mot de passe|Password)$/).fill(typed);
  await page.getByRole('button', { name: /^(Se connecter|Sign in)$/ }).click();
}

const pin = '246810';

/** Chooses a PIN where there is none yet, or types it where the application is locked. */
export async function unlock(page: Page): Promise<void> {
  const choice = page.getByRole('heading', { name: /^(Protégez votre application|Protect your app)$/ });
  const lock = page.getByRole('heading', { name: /^(Tuvela est verrouillé|Tuvela is locked)$/ });
  await choice.or(lock).waitFor();
  await page.keyboard.type((await choice.isVisible()) ? pin + pin : pin);
}

/** Signs somebody in and waits until the application can be used. */
export async function enter(page: Page, account: string): Promise<void> {
  await signIn(page, account);
  await unlock(page);
  await page
    .getByRole('navigation')
    .getByText(/^(Accueil|Home)$/)
    .waitFor();
}

/** Answers the question that every button asks before it signs somebody out. */
export const confirmSignOut = (page: Page): Promise<void> =>
  page.getByRole('dialog').getByRole('button', { name: 'Se déconnecter' }).click();
