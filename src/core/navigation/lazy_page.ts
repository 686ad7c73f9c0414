import { type ComponentType, lazy } from 'react';
import { readPreference, writePreference } from '../platform/preferences';
import { isNewerVersionOut, storeShell } from '../platform/shell_cache';

const reloadedKey = 'tuvela.reloaded_for';

/**
 * A page in a file of its own that is loaded when the page opens. When the file can't be had because a newer
 * version has replaced it, the application starts again once, at the same location.
 */
export function lazyPage<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  return lazy(async () => ({ default: await load().catch(restartForNewVersion) }));
}

async function restartForNewVersion(failure: unknown): Promise<never> {
  const newest = await isNewerVersionOut();
  if (newest === null || readPreference(reloadedKey) === newest) throw failure;
  writePreference(reloadedKey, newest);
  await storeShell();
  location.reload();
  return new Promise(() => {});
}
