/**
 * The few files that open the application without a network: its page and what that page names. Both the
 * service worker and the pages keep them, in a cache that they share.
 */
const shellCacheName = 'tuvela-shell';
export const openedCacheName = 'tuvela-opened';
const shellPage = '/';

const entryOf = (page: string): string | null => /<script[^>]+src="([^"]+)"/.exec(page)?.[1] ?? null;

async function fetchShell(): Promise<Response> {
  const page = await fetch(shellPage, { cache: 'no-store' });
  if (!page.ok) throw new Error(`The application's page answered ${page.status}`);
  return page;
}

/** The name of the newer version's entry file, or null when this one is the newest or nobody can tell. */
export async function isNewerVersionOut(): Promise<string | null> {
  try {
    const newest = entryOf(await (await fetchShell()).text());
    const running = document.querySelector('script[type="module"][src]')?.getAttribute('src');
    return newest === running ? null : newest;
  } catch {
    return null;
  }
}

/** Stores the newest page; the files that it names come first, so that it never stands without them. */
export async function storeShell(): Promise<void> {
  const page = await fetchShell();
  const text = await page.clone().text();
  const named = [...text.matchAll(/(?:src|href)="(\/[^"]+\.(?:js|css|svg|webmanifest))"/g)].map(
    ([, file]) => file,
  );
  const opened = await caches.open(openedCacheName);
  await Promise.all(named.map(async (file) => file && !(await opened.match(file)) && opened.add(file)));
  const shell = await caches.open(shellCacheName);
  await shell.put(shellPage, page);
}

export async function readStoredShell(): Promise<Response | undefined> {
  return (await caches.open(shellCacheName)).match(shellPage);
}
