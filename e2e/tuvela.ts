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
import { confirmedDevice } from '../sandbox/test_client';
import { sessionStorageKey } from '../src/core/backend/stored_session';
import type { SealedData } from '../src/core/platform/secure_storage';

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

/** The step back from a dialog that closes at that moment would take the place of a reload. */
function reloadSurely(page: Page): void {
  const reload = page.reload.bind(page);
  page.reload = (options) =>
    reload(options).catch((failure) => {
      if (!String(failure).includes('ERR_ABORTED')) throw failure;
      return reload(options);
    });
}

/** How far the backend of this journey is ahead of this machine, in milliseconds. */
let ahead = 0;

/** Each journey has a backend of its own, so that none meets what another has left. */
export const test = base.extend<
  { appFolder: string; sandbox: Sandbox; refusals: string[] },
  { browser: Browser }
>({
  browser: [
    async ({ browser }, use) => {
      browser.on('context', (phone) => phone.on('page', reloadSurely));
      await use(browser);
    },
    { scope: 'worker' },
  ],
  refusals: [
    async ({ browser }, use) => {
      const refusals = watchPolicy(browser);
      await use(refusals);
      // A phone that is left on goes on asking for its backend, and slows down every journey that follows.
      await Promise.all(browser.contexts().map((phone) => phone.close()));
      expect(refusals).toEqual([]);
    },
    { auto: true },
  ],
  appFolder: [process.env.APP_FOLDER ?? 'dist', { option: true }],
  sandbox: async ({ appFolder }, use) => {
    ahead = 0;
    const sandbox = await startSandbox({ appFolder, isTerse: true, now: () => Date.now() + ahead });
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

/** Leaves the home page and comes back, so that it asks anew; somebody too quick has never left it. */
export async function comeHomeAgain(page: Page): Promise<void> {
  await open(page, '/profile');
  await expect(page.getByRole('heading', { name: 'Profil' })).toBeVisible();
  await open(page, '/');
}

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

/** The session of somebody who has signed in on this phone earlier, with her second factor if she has one. */
export async function bringSession(page: Page, account: string): Promise<void> {
  // A small file of the same address opens its storage without starting the application.
  await page.goto('/favicon.svg');
  const { auth } = await confirmedDevice({ url: new URL(page.url()).origin }, account);
  const { data } = await auth.getSession();
  if (!data.session) throw new Error(`${account} can't sign in`);
  await page.evaluate(
    ([name, session]) => {
      // By the phone's own clock, as the application keeps it.
      const expires_at = Math.floor(Date.now() / 1000) + session.expires_in;
      localStorage.setItem(name, JSON.stringify({ ...session, expires_at }));
      location.replace('/');
    },
    [sessionStorageKey, data.session] as const,
  );
}

/**
 * Takes somebody into the application and waits until it can be used. On a new phone she needn't type her password,
 * which takes half of the time; a journey about signing in takes `signIn` and `unlock`.
 */
export async function enter(page: Page, account: string): Promise<void> {
  if (page.url() === 'about:blank') await bringSession(page, account);
  else await signIn(page, account);
  await unlock(page);
  await page
    .getByRole('navigation')
    .getByText(/^(Accueil|Home)$/)
    .waitFor();
}

/** Time passes for the backend and on this phone, which then loses the page. */
export async function goOnLater(page: Page, milliseconds: number): Promise<void> {
  ahead += milliseconds;
  await page.clock.setSystemTime(Date.now() + ahead);
  await page.reload();
  await unlock(page);
}

/** Answers the question that every button asks before it signs somebody out. */
export const confirmSignOut = (page: Page): Promise<void> =>
  page.getByRole('dialog').getByRole('button', { name: 'Se déconnecter' }).click();

/** Another application comes to lie over this one, or goes away again. */
export const coverPage = (page: Page, isCovered: boolean): Promise<unknown> =>
  page.evaluate(
    (visibilityState) => {
      Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true });
      document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
    },
    isCovered ? 'hidden' : 'visible',
  );

/** What the phone has written down of drafts, forms and messages, as its own key reads it. */
async function readWritten(): Promise<string> {
  const settle = <Result>(request: IDBRequest<Result>) =>
    new Promise<Result>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    });
  const databases = await indexedDB.databases();
  if (!databases.some(({ name }) => name === 'tuvela-secure')) return '';
  const database = await settle(indexedDB.open('tuvela-secure'));
  const stores = database.transaction(['keys', 'values']);
  const [key, values] = await Promise.all([
    settle<CryptoKey>(stores.objectStore('keys').get('key')),
    settle<SealedData[]>(stores.objectStore('values').getAll()),
  ]);
  database.close();
  const plain = values.map(({ iv, data }) => crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data));
  return (await Promise.all(plain)).map((bytes) => new TextDecoder().decode(bytes)).join('\n');
}

/**
 * Waits until the phone has written down what somebody has typed: from then on a reload, a call or an empty battery
 * takes nothing. It stands before each `page.reload()` that follows typing; no journey waits a fixed time for that.
 */
export async function untilWritten(page: Page, ...typed: string[]): Promise<void> {
  const missing = async () => {
    const written = (await page.evaluate(readWritten)).toLowerCase();
    return typed.filter((text) => !written.includes(JSON.stringify(text).slice(1, -1).toLowerCase()));
  };
  await expect.poll(missing, { message: 'not written down on the phone', intervals: [50] }).toEqual([]);
}

/** The copies of what was read, which another key encrypts. */
async function readCopies(): Promise<string> {
  const settle = <Result>(request: IDBRequest<Result>) =>
    new Promise<Result>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    });
  const secure = await settle(indexedDB.open('tuvela-secure'));
  const stores = secure.transaction(['keys', 'values']);
  const [key, sealed] = await Promise.all([
    settle<CryptoKey>(stores.objectStore('keys').get('key')),
    settle<SealedData | undefined>(stores.objectStore('values').get('tuvela.file_store_key.v1')),
  ]);
  secure.close();
  if (!sealed) return '';
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, key, sealed.data);
  const bytes = Uint8Array.from(atob(new TextDecoder().decode(text)), (letter) => letter.charCodeAt(0));
  const copyKey = await crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, ['decrypt']);
  const pending = await settle(indexedDB.open('tuvela_pending'));
  const files = await settle<Uint8Array<ArrayBuffer>[]>(
    pending.transaction('files').objectStore('files').getAll(),
  );
  pending.close();
  const plain = files.map((file) =>
    crypto.subtle.decrypt({ name: 'AES-GCM', iv: file.subarray(0, 12) }, copyKey, file.subarray(12)),
  );
  return (await Promise.all(plain)).map((each) => new TextDecoder().decode(each)).join('\n');
}

/** Waits until the phone holds a copy of what the page has read, for when the network ends. */
export const untilCopied = (page: Page, ...read: string[]): Promise<void> =>
  expect
    .poll(async () => {
      const copies = await page.evaluate(readCopies);
      return read.filter((text) => !copies.includes(text));
    })
    .toEqual([]);

/** Waits until nothing of it is left on the phone. */
export const untilForgotten = (page: Page, text: string): Promise<void> =>
  expect
    .poll(async () =>
      (await page.evaluate(readWritten)).concat(await page.evaluate(readCopies)).includes(text),
    )
    .toBe(false);

/**
 * Waits until the phone holds all files by which what has been opened shows without a network too. With a page beyond the
 * home page come the fields of whatever it may ask for.
 */
export async function untilOpensOffline(page: Page): Promise<void> {
  const isStored = async () => {
    const shell = await (await caches.open('tuvela-shell')).match('/');
    const stored = (await (await caches.open('tuvela-opened')).keys()).map(({ url }) => url);
    const loaded = performance.getEntriesByType('resource').map(({ name }) => name);
    const files = loaded.filter((file) => file.startsWith(`${location.origin}/assets/`));
    const isHome = location.hash === '#/';
    const canAsk = isHome || files.some((file) => file.includes('/asked_dialog'));
    return shell !== undefined && canAsk && files.every((file) => stored.includes(file));
  };
  await expect.poll(() => page.evaluate(isStored)).toBe(true);
}
