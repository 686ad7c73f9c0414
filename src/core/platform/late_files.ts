import { NewVersionError } from '../errors/first_words';
import { readPreference, writePreference } from '../state/preferences';
import { doesHostLackFiles } from './missing_files';
import { isOffline } from './network';
import { loadShellCache } from './service_worker_registration';
import { hasTypedWork } from './typed_work';

const restartedKey = 'tuvela.restarted_for';

const failures = new Set<() => void>();
let isFileMissing = false;
let restarting: Promise<void> | null = null;

/**
 * For who asks again after a file couldn't be had: a browser doesn't fetch the same file twice, so the application
 * starts again at the same location.
 */
export function retryPageFiles(): void {
  if (isFileMissing && !isOffline()) location.reload();
}

/** Whether a file couldn't be had because a new version is being uploaded. */
export const isUpdateUnderWay = async (): Promise<boolean> =>
  isFileMissing && !isOffline() && (await doesHostLackFiles().catch(() => false));

/** Lets what couldn't be had be asked for again. */
function forgetFailures(): void {
  for (const forget of failures) forget();
  failures.clear();
}

/** Loads files that nobody waits for yet. Where they don't come, whoever needs them asks anew. */
export const loadAhead = (...files: (() => Promise<unknown>)[]): void =>
  void Promise.all(files.map((file) => file())).catch(forgetFailures);

/** Asks again for files that couldn't be had, without losing what stands on the page. */
export async function askFilesAgain(...files: (() => Promise<unknown>)[]): Promise<void> {
  forgetFailures();
  isFileMissing = false;
  try {
    await Promise.all(files.map((file) => file()));
  } catch (failure) {
    // An older browser doesn't fetch the same file twice: once all are there, only a new start gets them.
    if (!(await doesHostLackFiles().catch(() => true))) location.reload();
    throw failure;
  }
}

/** Loads a file when it is needed the first time. */
export function loadOnce<File>(load: () => Promise<File>): () => Promise<File> {
  let file: Promise<File> | null = null;
  return () => {
    if (file) return file;
    const loading = load().catch(async (failure) => {
      isFileMissing = true;
      failures.add(() => {
        file = null;
      });
      // Several files fail at once; one start brings them all.
      restarting ??= restartForNewVersion().finally(() => {
        restarting = null;
      });
      await restarting;
      throw failure;
    });
    // With these React reads a file that is there at once, instead of showing for a moment that it loads.
    loading.then(
      (value) => Object.assign(loading, { status: 'fulfilled', value }),
      () => {},
    );
    file = loading;
    return file;
  };
}

/**
 * A file that can't be had may belong to a version that a newer one has replaced. Then the application starts
 * again, once for each version, at the same location; with something typed on an open page it asks first.
 */
async function restartForNewVersion(): Promise<void> {
  const { newerVersion, storeShell } = await loadShellCache();
  const newest = await newerVersion();
  if (newest == null || readPreference(restartedKey) === newest) return;
  await storeShell();
  if (hasTypedWork()) throw new NewVersionError();
  writePreference(restartedKey, newest);
  location.reload();
  // Whoever goes back in this moment stays here after all, and then has to read what is missing.
  await new Promise((resolve) => setTimeout(resolve, 10_000));
}

/** For a tab that stays open for days: starts again with a newer version, if there is one and nobody notices. */
export async function takeNewVersion(isUnnoticed: () => boolean): Promise<void> {
  const { newerVersion, storeShell } = await loadShellCache();
  if (!isUnnoticed() || (await newerVersion()) == null) return;
  await storeShell();
  if (isUnnoticed() && !hasTypedWork()) location.reload();
}
