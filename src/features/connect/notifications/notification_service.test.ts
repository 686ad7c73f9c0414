import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type Sandbox, startSandbox } from '../../../../sandbox/server';
import { decide, newDevice } from '../../../../sandbox/test_client';
import type { NotificationRow } from './notification_service';
import { NotificationService, pageSize, urgentNewsProvider } from './notification_service';

let sandbox: Sandbox;
let device: ReturnType<typeof newDevice>;
let now = Date.now();

vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => device,
  callAppRpc: (name: 'unread_notification_count') => device.call(name),
}));

beforeAll(async () => {
  sandbox = await startSandbox({ now: () => now });
  device = newDevice(sandbox);
});
afterAll(() => sandbox.close());

const email = 'laboratory@tuvela.test';

test('page by page, nothing is left out and nothing comes twice, although rows share their instant', async () => {
  for (let time = 0; time < 3; time += 1) {
    await decide(sandbox, 'suspend_account', email);
    await decide(sandbox, 'reactivate_account', email);
  }
  await device.signIn(email);
  const read: NotificationRow[] = [];
  for (let page = await NotificationService.list({ limit: 4 }); page.length > 0; ) {
    read.push(...page);
    page = await NotificationService.list({ before: page.at(-1), limit: 4 });
  }
  expect(read).toHaveLength(6);
  expect(new Set(read.map(({ id }) => id)).size).toBe(6);
  expect(read.every((row) => !row.read)).toBe(true);
});

test('what is urgent is found below a full page of other news', async () => {
  now += 60_000;
  for (let time = 0; time < pageSize; time += 1)
    await decide(sandbox, 'designate_company_manager', 'Mbila', { email });
  const news = await new QueryClient().fetchQuery(urgentNewsProvider);
  expect(news.map(({ titleKey }) => titleKey)).toEqual(Array(3).fill('notifAccountSuspended'));
});
