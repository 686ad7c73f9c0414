import type { Browser, Page, Request } from '@playwright/test';
import { seedAccounts } from '../../sandbox/account/seeds';
import type { Sandbox } from '../../sandbox/server';
import { openAccountElsewhere } from '../dossier/applicants';
import { bringSession, unlock } from '../tuvela';

/** The two ways in which every page is looked at; between them they hold both languages and both themes. */
export const looks = {
  light: { language: 'fr', theme: 'light' },
  dark: { language: 'en', theme: 'dark' },
} as const;

export type Look = keyof typeof looks;

const kinds = seedAccounts.map(({ kind }) => kind.toLowerCase());

/** Who can open pages: somebody without an account, the seeded accounts, and accounts that were just created. */
export const visitors = ['visitor', ...kinds, ...kinds.map((kind) => `new_${kind}`)];

/** Stands in a location for what nobody has named; a page that asks the backend about it needs a real one. */
export const unnamedExample = 'unnamed-example';
const missingExample = 'the location needs an example: name a seeded one in e2e/pages/examples.ts';

const phoneHeight = 740;
const longestWait = 20_000;
/** What an answer brings stands on the page by then, in milliseconds. */
const settlingTime = 45;

/**
 * Runs in the browser: whether the page is there, nothing turns on it any more, and it hasn't changed while the
 * browser had nothing to do. A page without a heading is taken for one that is still being read from the phone.
 */
async function waitUntilStill(): Promise<boolean> {
  let changed = true;
  const observer = new MutationObserver(() => {
    changed = true;
  });
  observer.observe(document, { subtree: true, childList: true, characterData: true });
  const isComing = () =>
    ![...document.querySelectorAll('h1')].some((heading) => heading.checkVisibility()) ||
    document
      .getAnimations()
      .some(({ timeline, playState }) => timeline === document.timeline && playState === 'running');
  for (let round = 0; round < 40 && (changed || isComing()); round += 1) {
    changed = false;
    await new Promise((resolve) => setTimeout(resolve, 40));
    await new Promise((resolve) => requestIdleCallback(resolve, { timeout: 2000 }));
  }
  observer.disconnect();
  return !changed && !isComing();
}

/**
 * What is wrong with a request that was refused. That somebody has no right to what a page shows, or that it doesn't
 * exist, is an answer of the backend's own; the page says so.
 */
async function findFault(request: Request): Promise<string | null> {
  const response = await request.response();
  const status = response?.status() ?? 0;
  if (!response || status < 400 || status >= 500 || status === 403) return null;
  const answer = await response.text();
  return answer.includes('"P0001"') ? null : `${status} ${request.url()} ${answer}`;
}

/** One person with the application open, who goes from page to page without signing in again. */
export class Visit {
  /** What the browser's console has complained about since the page was opened. */
  readonly complaints: string[] = [];
  /** What the backend says about where the account stands; null without one. */
  onboardingAnswer: unknown = null;
  private readonly requests = new Set<Request>();
  /** When a request has begun or ended last. */
  private changedAt = 0;

  private constructor(
    readonly page: Page,
    private width: number,
  ) {
    page.on('console', (message) => {
      // What stands in a refused answer tells more, see below.
      const isRefusal = /status of 4\d\d/.test(message.text());
      if (message.type() === 'error' && !isRefusal)
        this.complaints.push(`${message.text()} ${message.location().url}`);
    });
    page.on('pageerror', (failure) => this.complaints.push(String(failure)));
    page.on('request', (request) => {
      this.changedAt = Date.now();
      this.requests.add(request);
      const sent = decodeURIComponent(request.url()) + (request.postData() ?? '');
      if (sent.includes(unnamedExample)) this.complaints.push(missingExample);
    });
    const end = async (request: Request) => {
      const fault = await findFault(request).catch(() => null);
      if (fault) this.complaints.push(fault);
      this.changedAt = Date.now();
      this.requests.delete(request);
    };
    page.on('requestfinished', end).on('requestfailed', end);
  }

  static async start(
    browser: Browser,
    sandbox: Sandbox,
    visitor: string,
    look: Look,
    width = 360,
  ): Promise<Visit> {
    const { language, theme } = looks[look];
    const context = await browser.newContext({
      baseURL: sandbox.url,
      locale: language === 'fr' ? 'fr-CD' : 'en-GB',
      timezoneId: 'Africa/Kinshasa',
      viewport: { width, height: phoneHeight },
      reducedMotion: 'reduce',
      serviceWorkers: 'block',
      permissions: ['notifications', 'microphone', 'camera', 'geolocation'],
    });
    // The tool that runs TypeScript wraps named functions in this, also those that are sent to the browser.
    await context.addInitScript({ content: 'globalThis.__name = (named) => named' });
    await context.addInitScript((mode) => localStorage.setItem('tuvela.theme_mode', mode), theme);
    const visit = new Visit(await context.newPage(), width);
    if (visitor === 'visitor') await visit.page.goto('/');
    else await visit.enter(sandbox, visitor);
    // Nothing looks as if a finger were on it.
    await visit.page.mouse.move(0, 0);
    await visit.rest();
    return visit;
  }

  private async enter(sandbox: Sandbox, visitor: string): Promise<void> {
    const [, newKind] = /^new_(.*)/.exec(visitor) ?? [];
    if (newKind) {
      const told = { account_kind: newKind.toUpperCase(), full_name: 'Mbuyi Kalonji' };
      await openAccountElsewhere(sandbox, `${visitor}@tuvela.test`, told);
    }
    const asked = this.page.waitForResponse(/my_onboarding_state/, { timeout: 120_000 });
    await bringSession(this.page, visitor);
    await unlock(this.page);
    await this.page
      .getByRole('heading', { name: /^(Protégez votre|Protect your) / })
      .waitFor({ state: 'hidden' });
    this.onboardingAnswer = await (await asked).json();
  }

  /** Goes to a location as an address typed into the browser does; answers where that has led. */
  async goTo(location: string): Promise<string> {
    this.complaints.length = 0;
    await this.page.evaluate((hash) => {
      window.location.hash = hash;
    }, location);
    await this.rest();
    return new URL(this.page.url()).hash.slice(1);
  }

  /** Waits until nothing is on its way any more and the page has stopped changing. */
  async rest(): Promise<void> {
    const end = Date.now() + longestWait;
    let isStill = false;
    while (!isStill && Date.now() < end) {
      isStill = await this.page.evaluate(waitUntilStill);
      isStill &&= this.requests.size === 0 && Date.now() - this.changedAt > settlingTime;
    }
  }

  /** Makes the window as tall as what the page holds, so that nothing has to be scrolled to. */
  async unroll(width = this.width): Promise<void> {
    this.width = width;
    await this.resize(phoneHeight);
    const hidden = await this.page.evaluate(() =>
      Math.max(
        0,
        ...[...document.querySelectorAll('*')].map((box) =>
          /auto|scroll/.test(getComputedStyle(box).overflowY) ? box.scrollHeight - box.clientHeight : 0,
        ),
      ),
    );
    if (hidden > 0) await this.resize(phoneHeight + hidden);
  }

  /** The size that somebody has chosen for all letters of her phone, in percent. */
  async setLetters(percent: number): Promise<void> {
    await this.page.evaluate((size) => {
      document.documentElement.style.fontSize = `${size}%`;
    }, percent);
  }

  private async resize(height: number): Promise<void> {
    const size = { width: this.width, height };
    await this.page.setViewportSize(size);
    await this.page.waitForFunction(
      ({ width, height }) => window.innerWidth === width && window.innerHeight === height,
      size,
    );
    await this.rest();
  }

  async end(): Promise<void> {
    await this.page.context().close();
  }
}
