import { type ComponentType, type ReactNode, use } from 'react';
import { readPreference, writePreference } from '../platform/preferences';
import { newerVersion, storeShell } from '../platform/shell_cache';

const restartedKey = 'tuvela.restarted_for';

let attempt = 0;

/** Lets pages whose file couldn't be had ask for it again when they are drawn the next time. */
export function retryPageFiles(): void {
  attempt += 1;
}

type PageFile<Props> = () => Promise<ComponentType<Props>>;

/** Loads the file when the page is drawn the first time; a failure stands until somebody tries again. */
function loadOnce<Props>(load: PageFile<Props>): PageFile<Props> {
  let file: ReturnType<PageFile<Props>> | null = null;
  let failedIn: number | null = null;
  return () => {
    if (file && (failedIn === null || failedIn === attempt)) return file;
    failedIn = null;
    file = load().catch(async (failure) => {
      failedIn = attempt;
      await restartForNewVersion();
      throw failure;
    });
    return file;
  };
}

function FilePage<Props extends object>({ file, props }: { file: PageFile<Props>; props: Props }) {
  const Page = use(file());
  return <Page {...props} />;
}

/**
 * A page in a file of its own that is loaded when the page opens:
 * `const receipt = lazyPage(async () => (await import('./receipt_page')).ReceiptPage)`, then `receipt({ id })`.
 */
export function lazyPage<Props extends object>(load: PageFile<Props>): (props: Props) => ReactNode {
  const file = loadOnce(load);
  return (props) => <FilePage file={file} props={props} />;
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
