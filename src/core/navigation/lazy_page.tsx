import { type ComponentType, type ReactNode, use } from 'react';
import { readPreference, writePreference } from '../platform/preferences';
import { newerVersion, storeShell } from '../platform/shell_cache';

const restartedKey = 'tuvela.restarted_for';

let isFileMissing = false;

/**
 * For who asks again after a file couldn't be had: a browser doesn't fetch the same file twice, so the application
 * starts again at the same location.
 */
export function retryPageFiles(): void {
  if (isFileMissing) location.reload();
}

type PageFile<Props> = () => Promise<ComponentType<Props>>;

/** Loads a file when it is needed the first time. */
export function loadOnce<File>(load: () => Promise<File>): () => Promise<File> {
  let file: Promise<File> | null = null;
  return () => {
    if (file) return file;
    const loading = load().catch(async (failure) => {
      await restartForNewVersion();
      isFileMissing = true;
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

const holders = loadOnce(async () => (await import('../state/holders')).HoldersProvider);

/**
 * Gives a view the data of the signed-in person. The first pages, which nobody has signed in to yet, do without
 * it and open sooner.
 */
export function WithHolders({ children }: { children: ReactNode }) {
  const HoldersProvider = use(holders());
  return <HoldersProvider>{children}</HoldersProvider>;
}

function FilePage<Props extends object>({ file, props }: { file: PageFile<Props>; props: Props }) {
  const page = file();
  holders();
  const Page = use(page);
  return (
    <WithHolders>
      <Page {...props} />
    </WithHolders>
  );
}

interface LazyPage<Props> {
  (props: Props): ReactNode;
  /** For a page that will most likely be next. */
  loadAhead(): void;
}

/**
 * A page in a file of its own that is loaded when the page opens:
 * `const receipt = lazyPage(async () => (await import('./receipt_page')).ReceiptPage)`, then `receipt({ id })`.
 */
export function lazyPage<Props extends object>(load: PageFile<Props>): LazyPage<Props> {
  const file = loadOnce(load);
  return Object.assign((props: Props) => <FilePage file={file} props={props} />, {
    loadAhead: () => void Promise.all([file(), holders()]).catch(() => {}),
  });
}

/**
 * A file that can't be had may belong to a version that a newer one has replaced. Then the application starts
 * again, once for each version, at the same location.
 */
async function restartForNewVersion(): Promise<void> {
  const newest = await newerVersion();
  if (newest === null || readPreference(restartedKey) === newest) return;
  writePreference(restartedKey, newest);
  await storeShell();
  location.reload();
  await new Promise(() => {});
}
