import type { Page } from '@playwright/test';
import type { PushPayload } from '../../contract/connect/push';
import { enter, expect } from '../tuvela';

interface ShownNotification {
  title: string;
  body: string;
  actions: string[];
}

/** Signs somebody in and waits until push messages reach the phone. */
export async function enterReachable(page: Page, account: string): Promise<void> {
  const registered = page.waitForResponse('**/rpc/register_push_token', { timeout: 0 });
  await enter(page, account);
  await registered;
}

/** A phone on which the application is closed: real push messages arrive, and its notifications can be touched. */
export class ClosedPhone {
  private constructor(
    /** Isn't a part of the application, and sees what its service worker shows. */
    private readonly beside: Page,
    private readonly token: string,
  ) {}

  /** Closes the application of somebody who has entered by `enterReachable`. */
  static async close(page: Page): Promise<ClosedPhone> {
    const token = await page.evaluate(() => localStorage.getItem('tuvela.local_push_token'));
    await expect
      .poll(() => page.evaluate(async () => (await navigator.serviceWorker.getRegistration())?.active?.state))
      .toBe('activated');
    const beside = await page.context().newPage();
    await beside.goto('/operator');
    const phone = new ClosedPhone(beside, String(token));
    await page.close();
    // For a moment the service worker still takes it for open, and would tell it instead of the person.
    const openPages = async () => {
      const { clients } = self as unknown as ServiceWorkerGlobalScope;
      const pages = await clients.matchAll({ type: 'window', includeUncontrolled: true });
      return pages.filter(({ url }) => new URL(url).pathname === '/').length;
    };
    await expect.poll(() => page.context().serviceWorkers()[0]?.evaluate(openPages)).toBe(0);
    return phone;
  }

  /** Hands the next waiting message to the browser, as its push service does. */
  async receive(): Promise<void> {
    const { origin } = new URL(this.beside.url());
    let waiting: PushPayload[] = [];
    await expect
      .poll(async () => {
        waiting = await (await fetch(`${origin}/push/${this.token}`)).json();
        return waiting.length;
      })
      .toBeGreaterThan(0);
    const browser = await this.beside.context().newCDPSession(this.beside);
    const registration = new Promise<string>((resolve) => {
      browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
        for (const { scopeURL, registrationId } of registrations) {
          if (scopeURL === `${origin}/`) resolve(registrationId);
        }
      });
    });
    await browser.send('ServiceWorker.enable');
    const registrationId = await registration;
    for (const payload of waiting) {
      const data = JSON.stringify(payload);
      await browser.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data });
    }
    await browser.detach();
    // Asked for its notifications while one is coming to stand there, a browser forgets that one.
    await new Promise((resolve) => setTimeout(resolve, 1_500));
  }

  private shown(): Promise<ShownNotification[]> {
    return this.beside.evaluate(async () => {
      const registration = await navigator.serviceWorker.getRegistration();
      const shown = (await registration?.getNotifications()) ?? [];
      return shown.map((notification) => {
        const { title, body, actions } = notification as Notification & { actions: { action: string }[] };
        return { title, body, actions: actions.map(({ action }) => action) };
      });
    });
  }

  /** Waits for the only notification on the phone. */
  async shows(expected: ShownNotification | null): Promise<void> {
    await expect.poll(() => this.shown()).toEqual(expected ? [expected] : []);
  }

  /** There may be one that leads back to the call. */
  async ringsNoMore(): Promise<void> {
    await expect.poll(async () => (await this.shown()).some(({ actions }) => actions.length > 0)).toBe(false);
  }

  /** Touches the notification, or one of its buttons. Answers the address that opens, if one does. */
  async touch(action = '', reply: string | null = null): Promise<string | null> {
    const [worker] = this.beside.context().serviceWorkers();
    if (!worker) throw new Error('There is no service worker');
    return worker.evaluate(
      async ({ action, reply }) => {
        const phone = globalThis as unknown as ServiceWorkerGlobalScope;
        const [notification] = await phone.registration.getNotifications();
        if (!notification) throw new Error('There is no notification');
        // Only a finger may open a window.
        const opened = new Promise<string>((resolve) => {
          phone.clients.openWindow = async (address) => {
            resolve(String(address));
            return null;
          };
        });
        const event = new NotificationEvent('notificationclick', { notification, action });
        Object.defineProperty(event, 'reply', { value: reply });
        const work: Promise<unknown>[] = [];
        event.waitUntil = (promise) => void work.push(promise);
        phone.dispatchEvent(event);
        // What became of a reply is shown for a while.
        if (reply !== null) return null;
        return Promise.race([opened, Promise.all(work).then(() => null)]);
      },
      { action, reply },
    );
  }
}
