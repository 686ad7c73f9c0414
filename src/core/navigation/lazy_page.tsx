import type { ComponentType, ReactNode } from 'react';
import { whenIdle } from '../platform/app_lifecycle';
import { loadAhead, loadOnce } from '../platform/late_files';
import { untilFilesCanCome } from '../platform/network';
import { useFile } from './late_content';

type PageFile<Props> = () => Promise<ComponentType<Props>>;

/** Loads a file once there is a way for it to come. */
export const loadPatiently = <File,>(load: () => Promise<File>) =>
  loadOnce(() => untilFilesCanCome().then(load));

const holders = loadPatiently(async () => (await import('../account/holders')).HoldersProvider);

/**
 * Gives a view the data of the signed-in person. The first pages, which nobody has signed in to yet, do without
 * it and open sooner.
 */
export function WithHolders({ children }: { children: ReactNode }) {
  const HoldersProvider = useFile(holders);
  return <HoldersProvider>{children}</HoldersProvider>;
}

function FilePage<Props extends object>({ file, props }: { file: PageFile<Props>; props: Props }) {
  holders();
  const Page = useFile(file);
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
  const file = loadPatiently(load);
  return Object.assign((props: Props) => <FilePage file={file} props={props} />, {
    loadAhead: () => loadAhead(file, holders),
  });
}

/**
 * The same for what somebody fills in. It comes behind the page that opens it, and is there once the network is gone.
 */
export function lazyForm<Props extends object>(load: PageFile<Props>): LazyPage<Props> {
  const form = lazyPage(load);
  whenIdle(form.loadAhead);
  return form;
}
