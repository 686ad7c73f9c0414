import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';

const root = join(import.meta.dirname, '../..');
const keysIn = (path: string): string[] =>
  readFileSync(join(root, path), 'utf8').match(/(?<=')notif\w+(?=')/g) ?? [];

const ownConsole = 'goes to those who run Tuvela, whose console is another application';
const noSuchTasks = 'nobody can give administrative tasks in this application';

/** What nobody hears of here, and why. */
const unsent: Partial<Record<NotificationTitleKey, string>> = {
  notifAdminInvited: ownConsole,
  notifAdminActivated: ownConsole,
  notifAdminSuspended: ownConsole,
  notifAdminAccessReset: ownConsole,
  notifAdminRoleChanged: ownConsole,
  notifAdminPriceChange: ownConsole,
  notifAdminSecurityAlert: ownConsole,
  notifAdminBreakGlass: ownConsole,
  notifAdminSettingChange: ownConsole,
  notifAdminMaintenance: ownConsole,
  notifAdminTaskAssigned: noSuchTasks,
  notifAdminTaskStatus: noSuchTasks,
  notifAdminTaskComment: noSuchTasks,
  notifAdminTaskOverdue: noSuchTasks,
};

test('every notification is sent by something, or nobody can cause it here', () => {
  const sources = readdirSync(join(root, 'sandbox'), { recursive: true, encoding: 'utf8' }).filter(
    (name) => /(?<!\.test)\.ts$/.test(name) && !name.endsWith('notification_seeds.ts'),
  );
  const sent = new Set(sources.flatMap((name) => keysIn(join('sandbox', name))));
  const all = keysIn('contract/connect/notification_title_key.ts');
  expect(all.length).toBeGreaterThan(100);
  expect(all.filter((key) => !sent.has(key) && !Object.hasOwn(unsent, key))).toEqual([]);
});
